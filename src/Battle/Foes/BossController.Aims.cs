namespace Varno.Battle;

public abstract partial class BossController
{
    private const string Anew = "anew";

    /// <summary>A long move is for somebody else now: the host says for whom, and all copies go on with that phase. Asked in each tick until then.</summary>
    protected void AimAnew<S>(S status, int phase) where S : struct, Enum
    {
        if (!CheckHost()) return;
        Target = StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, 0);
        Decide(status, phase, Anew);
    }

    /// <summary>The phase with which a decision goes on; 0 for those that begin something.</summary>
    private int GoesOnWith => Heard is { sParam0: Anew } said ? said.nParam0 : 0;
}
