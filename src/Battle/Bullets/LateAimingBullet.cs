namespace Varno.Battle;

/// <summary>Flies straight on for half a second, stops, turns to the nearest hero for as long, and flies on. It aims only once.</summary>
public class LateAimingBullet : BasicBullet
{
    private const float Straight = 0.5f, Turns = 0.5f, Sees = 1.5f, Half = 180;

    private bool _hasAimed;
    /// <summary>From which angle to which it turns, as long as it does.</summary>
    private (float From, float To)? _turn;

    protected override void OnStart()
    {
        (_hasAimed, _turn) = (false, null);
        base.OnStart();
    }

    protected override void Move()
    {
        if (!_hasAimed && Age >= Straight) TakeAim();
        if (_turn is not var (from, to))
        {
            base.Move();
            return;
        }
        float share = MathF.Min((Age - Straight) / Turns, 1);
        (float sin, float cos) = SteadyMath.SinCos(float.Lerp(from, to, share) * (MathF.PI / Half));
        Turn(new(cos, sin, 0));
        Rest();
        if (share >= 1) _turn = null;
    }

    private void TakeAim()
    {
        _hasAimed = true;
        long range = (long)(GetBulletData.f_DISTANCE * Sees * 1000);
        if (StageUpdate.GetNearestPlayerByVintPos(new(Transform.Position), range * range) is not { } hero) return;
        Vector3 way = hero.AimPosition - Transform.Position;
        float from = AngleOf(Direction), to = AngleOf(way);
        // Whoever is below and behind is reached over its back.
        _turn = (from, to < -Half / 2 ? to + 2 * Half : to);
    }

    private static float AngleOf(Vector3 way) => FloatMath.SignedAngle(Vector2.UnitX, new(way.X, way.Y));
}
