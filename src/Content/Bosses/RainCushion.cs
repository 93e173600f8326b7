using static Varno.Content.Bosses.StippCushion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A cushion that has a hole. Below it, it rains pins.</summary>
public sealed class RainCushion : StippCushion
{
    private const int Slides = 1500;
    private const float LineTime = 0.8f, Lasts = 4, Deep = 5;

    protected override void Acts()
    {
        On(Skill).Enter(() => { Stop(); Seek(); UpdateDirection(); Warn(NowPos, NowPos - Deep * Vector3.UnitY, LineTime); }).For(LineTime).Then(1);
        On(Skill, 1).Enter(() => Advance(Slides)).Spends(Shot, Leak).For(Lasts).Then(Move);
    }

    private void Leak()
    {
        PlaySE("BossSE", "stipp_pin");
        Fire(Shot, NowPos - 0.4f * Vector3.UnitY, -Vector3.UnitY);
    }
}
