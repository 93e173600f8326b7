using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A neighbour who hangs in the air and does whatever the stage calls: he waves, he shows a sign, he goes home.</summary>
public class HangingNeighbour : Neighbour
{
    private const int OwnParams = 3;

    private int[] _calls = [];

    /// <summary>The stage events that he answers: with a wave, with his sign, and by going home.</summary>
    public override void SetStageCustomParams(int type, int[] values)
    {
        if (type == OwnParams) _calls = values;
    }

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        base.OnSpawned();
    }

    protected override void Called(int id)
    {
        int at = id == 0 ? -1 : Array.IndexOf(_calls, id);
        if (at == 2) BackToPool();
        else if (at >= 0 && Hp > 0) Go(EventIdle, at + 1);
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(EventIdle, 1, "win").Sounds("neighbour_wave").Enter(PutAway).Then(EventIdle);
        Shows(2).Then(EventIdle);
    }
}
