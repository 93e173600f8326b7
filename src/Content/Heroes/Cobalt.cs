namespace Varno.Content.Heroes;

/// <summary>A stamp that flies, with three opinions, and a report on everybody who is near.</summary>
public class Cobalt : HeroController
{
    private const float Writes = 0.3f, Rests = 0.45f;
    /// <summary>One hears when a report is done with.</summary>
    private const float Filing = 7.2f;

    private int _filed = int.MaxValue;

    protected virtual float WriteTime => 1;
    /// <summary>When one sees that he never parts with it.</summary>
    protected virtual Occasion ShowsReport => Occasion.All;

    protected override void Skills()
    {
        Brings("Report", ShowsReport);
        Calls(0, 0.44f, 1, 0.5f, 0.7f, 1.1f).Holds("Report");
        Skill(1).KeepsFacing().Holds("Report").Speaks().After(Writes, Report).Ends(WriteTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    protected virtual void Report()
    {
        ShootOne(Here);
        _filed = NowFrame + (int)(Filing / GameLogicUpdateManager.m_fFrameLen);
    }

    protected override void OnLogicUpdate()
    {
        if (NowFrame < _filed) return;
        _filed = int.MaxValue;
        PlaySkillSE("cob_filed");
    }
}
