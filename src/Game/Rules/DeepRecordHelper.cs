namespace Varno.Game;

/// <summary>The player's way through the Mosaic.</summary>
public sealed partial class DeepRecordHelper : ManagedSingleton<DeepRecordHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Asks for the player's place in the Mosaic, and opens it with the answer.</summary>
    public void RetrieveRecordGridInfoReq(bool playSE) => Later.Call();

    /// <summary>What a hero is worth there: a value of <see cref="CharacterHelper.SortType"/> from BATTLE on.</summary>
    public int GetCharacterRecordVal(CharacterHelper.SortType sortType, CharacterInfo characterInfo) => Later.Call<int>();
}
