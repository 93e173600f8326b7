namespace Varno.Game.Rooms;

/// <summary>Opens, finds and joins rooms.</summary>
public sealed partial class VarnoMatchManager
{
    private void OnNTPVPPersonnelMatched(object? res) => Later.Call();
}
