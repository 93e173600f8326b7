namespace Varno.Battle;

/// <summary>
/// Shows that nothing gets through: a piece of a shield where the shot ends, turned to where that came from, and the word for it. Whoever goes on shooting sees a golden
/// ring where he would get through, or the lid shine that has to open first. However many shots there are, it stays short and quiet.
/// </summary>
internal sealed class Glance(EnemyControllerBase foe)
{
    internal const string Spark = "fxhit_glance", Opening = "fxuse_opening", Cover = "fxhit_cover";
    /// <summary>Seconds from one to the next.</summary>
    private const double Sparks = 0.08, Words = 0.8, Openings = 1.2;
    /// <summary>Whoever has met it so often in a row, with no longer break than that, needs the ring.</summary>
    private const int Patience = 3;
    private const double Break = 1;

    private double _sparked, _said, _shown, _last;
    private int _inARow;

    /// <summary>Something of a hero's has come that way and met one of its parts there.</summary>
    public void Show(Vector3 at, Vector3 way, Transform part)
    {
        double now = GameTime.Now;
        _inARow = now - _last < Break ? _inARow + 1 : 1;
        _last = now;
        if (!IsDue(ref _sparked, Sparks)) return;
        FxManager.Instance.Play(Spark, at with { Z = 0 }, Rotations.Euler(0, 0, FloatMath.SignedAngle(Vector2.UnitX, new(-way.X, -way.Y))));
        if (foe.GuardSE is [var sheet, var cue, ..]) foe.PlaySE(sheet, cue);
        else foe.PlaySE("HitSE", "ht_guard02");
        if (IsDue(ref _said, Words)) GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, new Vector2(at.X, at.Y), 0, foe.GetSOBLayerMask(), DamageType.Reduce);
        if (_inARow < Patience || !IsDue(ref _shown, Openings)) return;
        if (OpenSide(way, part) is { } open) FxManager.Instance.PlayWithOffset<FxBase>(Opening, foe.Transform, Quaternion.Identity, open - foe.Transform.Position);
        else if (foe.ClosedBy is { } lid) FxManager.Instance.Play(Cover, lid.Position with { Z = 0 }, Quaternion.Identity);
    }

    private static bool IsDue(ref double last, double every)
    {
        if (GameTime.Now - last < every) return false;
        last = GameTime.Now;
        return true;
    }

    /// <summary>The far side of its body, if only this one is covered.</summary>
    private Vector3? OpenSide(Vector3 way, Transform part)
    {
        Bounds body = foe.Controller.Collider2D.Bounds;
        float side = foe.GuardTransform!.Contains(part.SceneObject.Get<StageObjParam>()?.nSubPartID ?? 0) ? body.Center.X - part.Position.X
            : foe.IsGuarded(way) && !foe.IsGuarded(way with { X = -way.X }) ? way.X : 0;
        return foe.IsInvincible || side == 0 ? null : new(body.Center.X + MathF.Sign(side) * body.Extents.X, body.Center.Y, 0);
    }
}
