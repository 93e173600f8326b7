using static Varno.Content.Bosses.StippCushion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A cushion that throws whole papers of pins. They open where they end.</summary>
public sealed class PaperCushion : StippCushion
{
    private const int Pin = 2, Papers = 3, Pins = 4;
    private const float LineTime = 0.8f;

    private int _papers;
    private Vector3 _way;

    protected override void Acts()
    {
        On(Skill).Enter(() => _papers = Papers).Then(1);
        On(Skill, 1).Enter(Aim).For(LineTime).Then(2);
        On(Skill, 2).Enter(Throw).For(0.4f).Then(() => { if (--_papers > 0) Go(Skill, 1); else Go(Move); });
    }

    private void Aim()
    {
        Stop();
        _way = Seek() ? (Middle(Target!) - NowPos) with { Z = 0 } : -Vector3.UnitY;
        Warn(NowPos, NowPos + _way, LineTime);
    }

    private void Throw()
    {
        PlaySE("BossSE", "stipp_paper");
        if (Fire(Shot, NowPos, _way) is not BasicBullet paper) return;
        paper.FreeDISTANCE = _way.Length();
        paper.BackCallback = _ =>
        {
            for (int i = 0; i < Pins && InGame; i++)
            {
                float angle = MathF.PI * (0.25f + 0.5f * i);
                Fire(Pin, paper.Transform.Position with { Z = 0 }, new(SteadyMath.Cos(angle), SteadyMath.Sin(angle), 0));
            }
        };
    }
}
