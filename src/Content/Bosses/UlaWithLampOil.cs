using static Varno.Content.Bosses.Ula.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Somebody filled Ula with lamp oil: her puddles burn as soon as fire comes by, and she spits that, too. Below half of her health she holds people at arm's length.</summary>
public sealed class UlaWithLampOil : Ula
{
    private const int Fire0 = 5, Shots = 3, Thrown = 12, Flies = 12;
    private const float Lights = 1.4f, Far = 9;
    private static readonly MainStatus[] Calm = [Skill2, Skill1, Skill0], Angry = [Skill2, Skill4, Skill1, Skill0, Skill4];

    [Part("Arm")] private readonly CollideBullet _arm = null!;
    [Part("Grip")] private readonly CatchPlayerTool _grip = null!;

    private int _flown;

    protected override void OnCreated()
    {
        base.OnCreated();
        _arm.HitCallback = _ => { if (Is(Skill4) && Hp > 0) _grip.CatchTarget(Met(_arm)); };
        Carries(_grip);
    }

    protected override void Statuses()
    {
        base.Statuses();
        Move(Skill0, "skill_03").Times(2, 1, SpitFire, 0.1f).Until(() => Played > 1.6f);
        Move(Skill4, "skill_01").Strikes(Gush, _arm).Until(() => _grip.IsCatching || Played > 1).Then(() => Go(Skill4, _grip.IsCatching ? 3 : 2));
        On(Skill4, 3, "skill_03_loop").Enter(() => { if (WallWithin(5, Side)) UpdateDirection(-Side); }).Times(Shots, 0.5f, SpitFire, 0.2f).Until(() => Played > Shots * 0.5f + 0.2f).Then(4);
        On(Skill4, 4, "skill_01_loop").Enter(() => _flown = 0).Each(Throw).Until(() => !_grip.IsCatching).Then(2);
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        MainStatus[] round = Hp < MaxHp / 2 ? Angry : Calm;
        return round[Decisions % round.Length];
    }

    /// <summary>At the nearest puddle ahead, or else at whoever stands there. Where it ends, oil burns.</summary>
    private void SpitFire()
    {
        Vector3 from = _tap.Position with { Z = 0 };
        OilPuddle? puddle = Puddles().Where(p => (p.Transform.Position.X - from.X) * Side is > 0 and < Far).MinBy(p => MathF.Abs(p.Transform.Position.X - from.X));
        Sound("ula_fire");
        if (Fire(Fire0, from, puddle is null ? Toward(from) : puddle.Transform.Position - from) is not BasicBullet fire) return;
        fire.BackCallback = _ => Puddles().ForEach(p => { if (Vector3.Distance(p.Transform.Position, fire.Transform.Position) < Lights) p.StartBurn(); });
    }

    private static List<OilPuddle> Puddles() => [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<OilPuddle>().Where(static p => p.InGame && p.Is(OilPuddle.MainStatus.Idle))];

    /// <summary>Where she lands, each puddle splashes into two drops and is gone.</summary>
    protected override void StirPuddles() => Puddles().ForEach(puddle =>
    {
        foreach (int side in (int[])[-1, 1]) Fire(Ball, puddle.Transform.Position + 0.8f * Vector3.UnitY, new(side, 0, 0));
        puddle.Kill();
    });

    private void Throw()
    {
        if (!_grip.MoveTargetWithForce(new(Thrown * 1000 * Side, (Flies / 2 - _flown) * 2000, 0)) || ++_flown >= Flies) _grip.ReleaseTarget();
    }
}
