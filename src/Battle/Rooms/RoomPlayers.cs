namespace Varno.Battle;

/// <summary>Builds and revives those who share the room.</summary>
public partial class RoomPlayers
{
    public void RebornPlayer(VarnoCharacter player) => Later.Call();
    public void RemoveGeneratingPlayer(string id) => Later.Call();
}
