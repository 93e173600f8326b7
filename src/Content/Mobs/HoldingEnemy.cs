namespace Varno.Content.Mobs;

/// <summary>Flies onto a hero, is nothing but what it is made of all over him for a while, and bursts. Whoever is held can't move until then.</summary>
public abstract class HoldingEnemy : PhasedEnemy
{
    private const float Arrival = 0.5f, Pull = 8;

    private VarnoCharacter? _caught;

    [Part("CollideBullet")] protected readonly CollideBullet Body = null!;
    [Part("Foam")] private readonly ParticleSystem _foam = null!;

    protected override VarnoCharacter? SitsOn => _caught;

    /// <summary>How far above the hero's middle it sits.</summary>
    protected virtual float Above => 0;

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Arm(Body, 0);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Release();
    }

    /// <summary>Lists the status in which it holds somebody, for so many seconds.</summary>
    /// <param name="isSoft">It dissolves as it leaps, and not only when it is there.</param>
    protected void Holds<S>(S status, float seconds, bool isSoft = false) where S : struct, Enum
    {
        Phase leaps = On(status, "grab").Sounds("squid_leap").Each(Approach).For(Arrival), holds = On(status, 1, "hold_loop").With(_foam).Enter(() => PlaySE("EnemySE", "em040_hold")).Each(Cling).For(seconds);
        (isSoft ? leaps.With(_foam) : holds).Enter(() => Look!.Disappear());
        leaps.Then(1);
        holds.Then(Kill);
    }

    /// <summary>Whom, the decision says; so all players' copies hold the same one.</summary>
    protected void Seize<S>(S status) where S : struct, Enum
    {
        if (Heard?.sParam0 is not { } id || StageUpdate.GetPlayerByID(id) is not { } hero) return;
        Release();
        _caught = hero;
        hero.SetStun(true, true);
        Go(status);
    }

    private void Approach()
    {
        if (_caught is { } hero && Exists(hero)) Motion.Velocity = new((Middle(hero) - AimPosition) * Pull);
    }

    private void Cling()
    {
        Stop();
        if (_caught is { } hero && Exists(hero)) Controller.SetLogicPosition(new(Middle(hero) - AimPoint + new Vector3(0, Above, 0)));
    }

    private void Release()
    {
        if (_caught is { } hero && Exists(hero)) hero.SetStun(false, true);
        _caught = null;
    }
}
