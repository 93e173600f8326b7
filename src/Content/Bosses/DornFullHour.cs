namespace Varno.Content.Bosses;

/// <summary>Dorn at the full hour: from time to time the blow of his hammer runs along the floor to both walls and up there, twice. While a hero lies there, nobody hurts him.</summary>
public sealed class DornFullHour : Dorn
{
    private const MainStatus Strike = (MainStatus)9;
    private const int Shock = 5, Sweeps = 2, StepTicks = 2, Rest = 25_000;
    private const float Step = 1.5f, Edge = 0.8f, Low = 0.6f, Height = 13, LineTime = 1, Wait = 1;

    private readonly VarnoTimer _since = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private Vector3 _left, _right;
    private int _sweep;

    /// <summary>However long he was talked to, his first blow takes as long as any other.</summary>
    protected override void StartFight()
    {
        base.StartFight();
        _since.TimerStart();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Strike, "skill_02_start").Enter(() => { StopX(); UpdateDirection(); _sweep = 0; Begin(); Mark(); }).Until(() => Played > 1 && Seconds > LineTime).Then(1);
        On(Strike, 1, "skill_02_loop").Enter(() => { Sound("dorn_toll"); Shake(1); }).Ticks(StepTicks).Then(3);
        On(Strike, 3).Enter(StepOn).Ticks(StepTicks).Then(() => Go(Strike, MathF.Min(_left.Y, _right.Y) <= Room.Min.Y + Height ? 3 : ++_sweep < Sweeps ? 4 : 2));
        On(Strike, 4, "skill_02_start").Enter(Begin).For(Wait).Then(1);
        On(Strike, 2, "skill_02_end").Enter(_since.TimerStart).Then(MainStatus.Idle);
    }

    protected override Enum NextMove() => _since.GetMillisecond() > Rest ? Strike : base.NextMove();

    private void Begin() => (_left, _right) = (NowPos + new Vector3(-1, Low, 0), NowPos + new Vector3(1, Low, 0));

    private void Mark()
    {
        Warn(_left, _left with { X = Room.Min.X }, LineTime);
        Warn(_right, _right with { X = Room.Max.X }, LineTime);
        foreach (float x in (float[])[Room.Min.X + Edge, Room.Max.X - Edge]) Warn(new(x, Room.Min.Y + 1, 0), new(x, Room.Min.Y + Height, 0), LineTime);
    }

    /// <summary>One step to each side, or up when a wall is there.</summary>
    private void StepOn()
    {
        Fire(Shock, _left, Vector3.UnitY);
        Fire(Shock, _right, Vector3.UnitY);
        _left = _left.X - Step < Room.Min.X ? new(Room.Min.X + Edge, _left.Y + Step, 0) : _left with { X = _left.X - Step };
        _right = _right.X + Step > Room.Max.X ? new(Room.Max.X - Edge, _right.Y + Step, 0) : _right with { X = _right.X + Step };
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.nSubPartID >= 0 && Fight.Now.Players.Exists(static hero => hero.Hp < 1) ? Hp : base.Hurt(hit);
}
