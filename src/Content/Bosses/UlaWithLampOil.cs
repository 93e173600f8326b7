using Varno.Content.Mobs;
using static Varno.Content.Bosses.Ula.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Somebody filled Ula with lamp oil. What she spits leaves a puddle, unless it hits somebody. Where she lands each puddle splashes into two drops, and then she sets fire to all of them,
/// one after the other. Below half of her health she spits twice, and holds people at arm's length.
/// </summary>
public sealed class UlaWithLampOil : Ula
{
    private const int Fire0 = 5, Shots = 3, Thrown = 12, Flies = 12, MostFires = 8;
    private const float Lights = 1.4f, Far = 9, Splash = 1.2f, SplashTime = 0.8f;
    /// <summary>How far before her the two drops come down.</summary>
    private const float First = 5, Second = 9;
    /// <summary>The middle of whoever hangs at her arm.</summary>
    private static readonly Vector3 Held = new(1.8f, 1, 0);
    /// <summary>What she does, and from which move on she does it for whoever is near: only those who are far are worth a leap before the oil.</summary>
    private static readonly (MainStatus[] Moves, int Near) Calm = ([Skill2, Skill2, Skill1, Skill2, Skill0], 2), Angry = ([Skill2, Skill4, Skill2, Skill4, Skill3, Skill2, Skill4, Skill0], 4);

    [Part("Arm")] private readonly CollideBullet _arm = null!;
    [Part("Grip")] private readonly CatchPlayerTool _grip = null!;
    [Part("L Arm")] private readonly Transform _bucket = null!;

    private int _flown, _fires, _step;

    private Vector3 Tap => _tap.Position with { Z = 0 };

    protected override void OnCreated()
    {
        base.OnCreated();
        _arm.HitCallback = _ => { if (Is(Skill4) && Hp > 0) _grip.CatchTarget(Met(_arm)); };
        Carries(_grip);
    }

    protected override void OnSpawned()
    {
        _step = -1;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Move(Skill1, "skill_03").At(0.2f, () => { Target = NearestOfAll; SpitOil(Tap + Toward(Tap)); });
        Move(Skill3, "skill_03").At(0.15f, () => SpitOil(NowPos + First * Ahead)).At(0.63f, () => SpitOil(NowPos + Second * Ahead));
        Move(Skill0, "skill_03").At(0.1f, LightNext).Then(() => Go(Skill0, HasOil ? 1 : 3));
        On(Skill0, "skill_03_start").Enter(() => { UpdateDirection(); _fires = 0; }).Then(() => Go(Skill0, HasOil ? 1 : 4));
        // The last one is for her target, to whom she turns before it.
        On(Skill0, 3, "skill_03_start").Enter(() => UpdateDirection()).Then(4);
        On(Skill0, 4, "skill_03_loop").At(0.1f, SpitFire).Then(2);
        Move(Skill4, "skill_01").Strikes(Gush, _arm).Until(() => _grip.IsCatching || Played > 1).Then(() => Go(Skill4, _grip.IsCatching ? 3 : 2));
        On(Skill4, 3, "holds_loop").Enter(() => { Sound("ula_catch"); if (WallWithin(5, Side)) UpdateDirection(-Side); }).Times(Shots, 0.5f, () => SpitFire(At(Held) - Tap), 0.2f).Until(() => Played > Shots * 0.5f + 0.2f).Then(4);
        On(Skill4, 4, "skill_01_loop").Enter(() => _flown = 0).Each(Throw).Until(() => !_grip.IsCatching).Then(2);
    }

    protected override Enum NextMove()
    {
        (MainStatus[] moves, int near) = IsCross ? Angry : Calm;
        _step = (_step + 1) % moves.Length;
        if (_step < near && moves[_step] == Skill2 && DistanceX(Target!) < Far) _step = near;
        return moves[_step];
    }

    // Oil.

    private static List<OilPuddle> Puddles() => [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<OilPuddle>().Where(static p => p.InGame && p.Is(OilPuddle.MainStatus.Idle))];

    private bool HasOil => _fires < MostFires && Puddles().Count > 0;

    private void SpitOil(Vector3 goal)
    {
        Sound("ula_spit");
        Fling(Tap, goal with { X = Inside(goal.X) });
    }

    /// <summary>In an arc that takes at least so long. What ends on somebody leaves nothing on the ground.</summary>
    private void Fling(Vector3 from, Vector3 goal, float seconds = 0.2f)
    {
        if (Fire(Ball, from, Ahead) is not CrossBullet drop) return;
        drop.Lob(goal, seconds);
        drop.BackCallback = _ => { if (drop.isHitBlock) Leave(GroundBelow(drop.Transform.Position + Splash / 2 * Vector3.UnitY, ledges: true)); };
    }

    protected override void StirPuddles() => Puddles().ForEach(puddle =>
    {
        Vector3 top = puddle.Transform.Position + Splash / 2 * Vector3.UnitY;
        foreach (int side in (int[])[-1, 1]) Fling(top, top with { X = Inside(top.X + side * Splash) }, SplashTime);
        puddle.Kill();
    });

    // Fire.

    /// <summary>The latest puddle first, also behind her.</summary>
    private void LightNext()
    {
        if (Puddles() is not { Count: > 0 } puddles) return;
        Vector3 goal = puddles[^(1 + _fires++ % puddles.Count)].Transform.Position;
        UpdateDirection(goal.X < NowPos.X ? -1 : 1);
        SpitFire(goal - Tap);
    }

    private void SpitFire() => SpitFire(Toward(Tap));

    /// <summary>In an arc, too. Where it ends, oil burns.</summary>
    private void SpitFire(Vector3 way)
    {
        Sound("ula_fire");
        if (Fire(Fire0, Tap, way) is not CrossBullet fire) return;
        fire.Lob(Tap + way);
        fire.BackCallback = _ => Puddles().ForEach(p => { if (Vector3.Distance(p.Transform.Position, fire.Transform.Position) < Lights) p.StartBurn(); });
    }

    /// <summary>Her bucket is where it catches, and where she holds somebody.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(CheckActStatus((int)Skill4, 1) || CheckActStatus((int)Skill4, 3) || CheckActStatus((int)Skill4, 4), At(Held), _bucket);
    }

    private void Throw()
    {
        if (!_grip.MoveTargetWithForce(new(Thrown * 1000 * Side, (Flies / 2 - _flown) * 2000, 0)) || ++_flown >= Flies) _grip.ReleaseTarget();
    }
}
