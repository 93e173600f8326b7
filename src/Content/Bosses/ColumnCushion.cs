using static Varno.Content.Bosses.StippCushion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A cushion that takes somebody's height, and then sends a column of pins to it.</summary>
public sealed class ColumnCushion : StippCushion
{
    private const int Rounds = 2, Speed = 3000;
    private const float Measures = 1, LineTime = 0.7f, Apart = 0.7f, Spreads = 0.2f;

    private int _rounds;

    protected override void Acts()
    {
        On(Skill).Enter(() => _rounds = Rounds).Then(1);
        On(Skill, 1).Each(Measure).For(Measures).Then(2);
        On(Skill, 2).Enter(() => { Stop(); UpdateDirection(); Warn(NowPos, NowPos + 8 * Ahead, LineTime); }).For(LineTime).Then(3);
        On(Skill, 3).Enter(Shoot).For(0.3f).Then(() => { if (--_rounds > 0) Go(Skill, 1); else Go(Move); });
    }

    private void Measure()
    {
        float way = Seek() ? Middle(Target!).Y - NowPos.Y : 0;
        Motion.Velocity = new(0, MathF.Abs(way) > 0.3f ? Speed * MathF.Sign(way) : 0, 0);
    }

    /// <summary>All out of one hole.</summary>
    private void Shoot()
    {
        PlaySE("BossSE", "stipp_pin");
        for (int i = -1; i < 2; i++) (Fire(Shot, NowPos + Ahead, Ahead) as OffsetBullet)?.SetOffset(new(0, i * Apart / Spreads, 0), Spreads);
    }
}
