namespace Varno.Battle;

// Bosses who come and go while they fight, and those who leave the ground.
public abstract partial class BossController
{
    private const float FadeTime = 0.5f, Stay = 1.1f;

    /// <summary>He rests and chooses in a later phase of a status, such as in the air.</summary>
    protected Phase Rests<S>(S status, int phase, string clip) where S : struct, Enum
    {
        _restsIn.Add(Number(status));
        return On(status, phase, clip).Enter(Stop).Each(Choose);
    }

    /// <summary>He appears at a place. Nobody is hurt by running into him before <see cref="Body"/>.</summary>
    protected void ShowUp(Vector3 at)
    {
        Controller.SetLogicPosition(new VInt3(at));
        IsAway = false;
        _body.BackToPool();
        Look?.Appear(null, FadeTime);
    }

    /// <summary>
    /// A move for which he appears somewhere. He stands there for a moment, so whoever is near can go; then it goes on as in <see cref="Move"/>, and he rests. Whoever stays feels the blow first: his touch hurts only after it.
    /// </summary>
    protected Phase Visits<S>(S visit, string name, Func<Vector3> place, Action comes, Action? warns = null) where S : struct, Enum
    {
        On(visit, "idle_loop").Enter(() =>
        {
            Stop();
            ShowUp(place());
            UpdateDirection();
            comes();
        }).For(Stay).Then(1);
        On(visit, 1, name + "_start").Enter(() => warns?.Invoke()).Then(2);
        On(visit, 3, name + "_end").Enter(() => Body(BodySlot)).Then(() => Go(0, 0));
        Phase act = On(visit, 2, name + "_loop");
        act.Then(3);
        return act;
    }

    /// <summary>He is gone until <see cref="ShowUp"/>.</summary>
    protected void FadeAway()
    {
        IsAway = true;
        Look?.Disappear(null, FadeTime);
    }

    private protected override bool IsThere
    {
        get => !IsAway;
        set
        {
            if (value) ShowUp(NowPos);
            else IsAway = true;
        }
    }

    /// <summary>A wind that takes everybody along, at so many thousandths of a unit a second, until he calms it with 0, or falls. Others may blow at the same time.</summary>
    protected void RaiseWind(int speed, string looks = "fxuse_huff_wind")
    {
        OwnWind = new(speed, 0, 0);
        if (speed != 0) FxManager.Instance.Play(looks, new Vector3(Room.Center.X, Room.Min.Y, 0), speed < 0 ? HeroLooks.ReversedQuaternion : Quaternion.Identity, new StageFXParam { By = this });
    }

    /// <summary>Whom he means, for all copies alike; whoever is near when that one has fallen.</summary>
    protected VarnoCharacter? Prey => Target is { Hp: > 0 } prey && Exists(prey) ? prey : StageUpdate.GetNearestPlayerByVintPos(TargetPos, 0);

    /// <summary>Where his target is now. While a decision begins it is where the host saw him, so that all copies choose the same side and place.</summary>
    protected Vector3 Quarry => (Heard is null && Target is { } prey && Exists(prey) ? prey.Legs.LogicPosition : TargetPos).vec3 with { Z = 0 };

    /// <summary>How far to the side that is.</summary>
    protected float ToQuarry => MathF.Abs(Quarry.X - NowPos.X);

    /// <summary>Half of his health is gone.</summary>
    protected bool IsCross => Hp * 2 < MaxHp;
}
