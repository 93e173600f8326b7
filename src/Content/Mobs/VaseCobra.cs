using static Varno.Content.Mobs.VaseCobra.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Grows along a line, opens a flower at its end, and shoots from there. Heroes can close the flower, but never pick it.</summary>
public class VaseCobra : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Grow, Flower, Shoot, NoFlower }

    private const int Gun = 1;
    /// <summary>So many thousandths of a second before its next shot it begins to lean back.</summary>
    private const int Spitting = 250;
    /// <summary>Half as high as its vase is, and half as wide.</summary>
    private const float Half = 0.35f, Belly = 0.3f;
    /// <summary>What it grows where the stage gives it no line.</summary>
    private static readonly Vector3 Usual = new(0, 2, 0);

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;
    [Part("Petals")] private readonly Transform _petals = null!;
    [Part("Stem")] private readonly Transform _stem = null!;
    [Part("Vase")] private readonly Transform _vase = null!;

    private Vector3[] _line = [];
    private Vector3 _root, _way;

    /// <summary>Thousandths a second.</summary>
    protected int GrowSpeed = 4500;

    public VaseCobra() => AimPoint = new(0, 0.4f, 0);

    /// <summary>From its root to its tip.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points)
    {
        if (speed > 0) GrowSpeed = speed;
        _line = points;
    }

    /// <summary>It is rooted: boats and lifts go by.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        PassesWalls();
    }

    protected override void OnSpawned()
    {
        (Motion.IsFixed, AllowAutoAim, _petals.SceneObject.IsOn) = (true, true, true);
        base.OnSpawned();
    }

    protected override void OnGone()
    {
        base.OnGone();
        (_line, _root) = ([], default);
    }

    private WeaponStruct Thorns => EnemyWeapons[Gun];

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(Grow); });
        On(Grow, "idle_loop").Enter(Root).Until(() => Vector3.Distance(NowPos, _root) >= _way.Length()).Then(Flower);
        On(Flower, "open").Sounds("cobra_open").Enter(Stop).Then(() => { Thorns.LastUseTimer.TimerStart(); Go(Shoot); });
        On(Shoot, "open_loop").Until(() => Thorns.LastUseTimer.GetMillisecond() > Thorns.BulletData!.n_FIRE_SPEED - Spitting && Seek()).Then(Shoot, 1);
        On(Shoot, 1, "skill_01").Sounds("cobra_spit").Enter(() => UpdateDirection()).At(0.3f, Spit).Then(Shoot);
        On(NoFlower, "shut").Enter(Close).Then(1);
        On(NoFlower, 1, "idle_loop");
    }

    private void Root()
    {
        _root = _line.Length > 1 ? _line[0] : NowPos;
        _way = _line.Length > 1 ? _line[1] - _line[0] : Usual;
        Controller.SetLogicPosition(new(_root));
        Motion.Velocity = new(Vector3.Normalize(_way) * (GrowSpeed * 0.001f));
    }

    private void Spit()
    {
        if (Seek()) Fire(Gun, _muzzle, Middle(Target!) - _muzzle.Position);
    }

    private void Close()
    {
        Stop();
        TakePart(false);
        _petals.SceneObject.IsOn = false;
        if (SceneObject.GetBelow<ObjInfoBar>() is { } bar) StageResManager.RemoveInfoBar(bar);
        FxManager.Instance.Play("FX_MOB_EXPLODE0", _muzzle.Position, Quaternion.Identity);
    }

    /// <summary>The stem reaches from the vase to the flower. One that grows to the side tips its vase over: it comes out of the mouth.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        Vector3 way = _root == default ? Vector3.Zero : _root - Transform.Position;
        float tips = MathF.Abs(way.X) > MathF.Abs(way.Y) ? MathF.Min(way.Length(), 1) * MathF.Sign(way.X) : 0;
        _vase.LocalPosition = way + new Vector3(Half * tips, Belly * MathF.Abs(tips), 0);
        _vase.LocalRotation = Rotations.Euler(0, 0, 90 * tips);
        _stem.LocalScale = new(1, MathF.Max(way.Length(), 0.01f), 1);
        if (way != Vector3.Zero) _stem.LocalRotation = Rotations.FromTo(-Vector3.UnitY, way);
    }

    /// <summary>Nothing hurts it before it flowers, and no hero can take its last life.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1) return base.Hurt(hit);
        if (Is(Idle) || Is(Grow) || Is(NoFlower) && hit.IsPlayer) return Hp;
        // Others hear of the hit when its health has gone already.
        if (hit.IsPlayer && Hp - hit.dmg <= 1)
        {
            hit.dmg = Hp - 1;
            PlaySE("HitSE", "ht_dead01");
            Go(NoFlower);
        }
        return base.Hurt(hit);
    }
}
