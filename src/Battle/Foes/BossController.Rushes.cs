namespace Varno.Battle;

// Bosses who run at somebody along a line that they have shown, who strike at the top of a leap, and who shoot many at once.
public abstract partial class BossController
{
    private const float LongestRush = 3, Stroke = 2;
    private static readonly Vector3 Belt = new(0, 1, 0);

    private float _rushEnd;

    /// <summary>A place on him, at the side to which he looks.</summary>
    protected Vector3 At(Vector3 part) => NowPos + part with { X = Side * part.X };

    /// <summary>He turns to his target, and a line shows how far he will come: so far past it, or to the wall. Who stops before it strikes a little farther. Who flees turns away.</summary>
    protected void ShowRush(float past = float.MaxValue, float seconds = 0.9f, bool flees = false)
    {
        UpdateDirection();
        if (flees) UpdateDirection(-Side);
        _rushEnd = Math.Clamp(Quarry.X + Side * past, Room.Min.X, Room.Max.X);
        Warn(NowPos + Belt, (NowPos + Belt) with { X = _rushEnd + Side * Math.Clamp(-past, 0, Stroke) }, seconds);
    }

    /// <summary>Along that line, at so many thousandths a second. Whoever is in the way feels the row of that slot, until <see cref="Recover"/>.</summary>
    protected Phase Rushes<S>(S status, int phase, int slot, int speed) where S : struct, Enum => On(status, phase, "run_loop").Enter(() =>
    {
        Body(slot);
        Advance(speed);
    }).Until(() => HasRushed);

    /// <summary>He is at the end of his line, or at a wall.</summary>
    protected bool HasRushed => AtWall || (NowPos.X - _rushEnd) * Side >= 0 || Seconds > LongestRush;

    /// <summary>After a rush or a flight: the ground holds him, and he is only in the way.</summary>
    protected void Recover()
    {
        StopX();
        Motion.IgnoreGravity = false;
        if (Hp > 0) Body(BodySlot);
    }

    /// <summary>A leap, with so many thousandths of a unit a second upward, at whose top he is over that place.</summary>
    protected void LeapOver(float x, int rise)
    {
        if (x != NowPos.X) UpdateDirection(x > NowPos.X ? 1 : -1);
        Motion.Velocity = new((int)((Inside(x) - NowPos.X) * 1000 * Math.Abs(VarnoBattleUtility.FP_Gravity.i) / rise), rise, 0);
    }

    /// <summary>So many shots at once, evenly from one angle to another: 0 is ahead, 90 is up.</summary>
    protected void FireFan(int slot, Vector3 from, int shots, float first, float last, CallbackObj? ended = null)
    {
        for (int i = 0; i < shots; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos((first + i * (last - first) / (shots - 1)) * MathF.PI / 180);
            Vector3 way = new(Side * cos, sin, 0);
            if (Fire(slot, from + way / 2, way) is { } shot) shot.BackCallback = ended;
        }
    }
}
