namespace Varno.Battle;

/// <summary>Flies out, turns toward a place, waits there, and then does its damage all at once.</summary>
public sealed class LocateBullet : BasicBullet, ICatchesUp
{
    private enum Leg { Out, Over, Waits, Bursts }

    private const float Rise = 3, ForEver = 1e9f, Now = 1e-4f;

    private Leg _leg;
    private Vector3 _to;
    private float _left;
    private int _until;

    /// <summary>Seconds that it waits.</summary>
    [TemplateField] public float LifeTime = 3;

    public bool isHasArrived => _leg >= Leg.Waits;
    private static int Frame => GameLogicUpdateManager.GameFrame;

    /// <summary>Where it goes. Without one, three units above its start.</summary>
    public void SetEndPos(Vector3 position) => _to = position;

    protected override void OnStart()
    {
        (_leg, _to) = (Leg.Out, Transform.Position + Rise * Vector3.UnitY);
        _left = FreeDISTANCE > 0 ? FreeDISTANCE : GetBulletData.f_DISTANCE;
        // Its own legs end it, not its row.
        FreeDISTANCE = ForEver;
        base.OnStart();
    }

    public void Pass(StateText state)
    {
        (_leg, _left, _to, LifeTime, Flown) = (state.Pass(_leg), state.Pass(_left), state.Pass(_to), state.Pass(LifeTime), state.Pass(Flown));
        _until = Frame + state.Pass(_until - Frame);
        if (_leg == Leg.Bursts) FreeDISTANCE = Now;
    }

    protected override void Move()
    {
        if (_leg == Leg.Waits && Frame > _until) (_leg, FreeDISTANCE) = (Leg.Bursts, Now);
        if (_leg >= Leg.Waits) return;
        Vector3 before = Transform.Position;
        base.Move();
        _left -= Vector3.Distance(before, Transform.Position);
        if (_left >= 0) return;
        Vector3 way = (_to - Transform.Position) with { Z = 0 };
        if (_leg == Leg.Out && way != Vector3.Zero)
        {
            (_leg, _left) = (Leg.Over, way.Length());
            Turn(Vector3.Normalize(way));
        }
        else (_leg, _until) = (Leg.Waits, Frame + (int)(LifeTime * GameLogicUpdateManager.TicksASecond));
    }
}
