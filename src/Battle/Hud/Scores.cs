using System.Globalization;

namespace Varno.Battle;

/// <summary>A score beside the fight.</summary>
public abstract class ScoreUIBase : Component
{
    public virtual void Init() { }
    /// <summary>A score that counts as nothing.</summary>
    public virtual void SetNParam0(int nSet) { }
}

/// <summary>Points that run up to what the player has.</summary>
public sealed class BattleScoreUI : ScoreUIBase
{
    private const int Near = 10;

    /// <summary>What it adds up.</summary>
    [TemplateField] public bool bAddBattleScore, bAddCampaignScore;
    [Bound] private readonly Text ScoreText = null!;

    private int _now, _base;

    public override void Init() => SetNParam0(0);

    public override void SetNParam0(int nSet)
    {
        _now = _base = nSet;
        ScoreText.Value = "0";
    }

    protected override void OnLateFrame()
    {
        if (BattleInfoUI.Instance is not { } hud) return;
        int goal = (bAddBattleScore ? hud.nBattleScore : 0) + (bAddCampaignScore ? hud.nGetCampaignScore : 0), gap = goal - _now;
        if (gap == 0) return;
        _now = Math.Abs(gap) < Near ? goal : _now + gap / Near;
        ScoreText.Value = (_now - _base).Grouped();
    }
}

/// <summary>Things of one kind that were found.</summary>
public sealed class CountScoreUI : ScoreUIBase
{
    /// <summary>The number under which they are counted.</summary>
    [TemplateField] public int nID;
    [Bound] private readonly Text CountText = null!;
    [Bound] private readonly Image Icon = null!;

    private int _shown = -1;

    internal void ShowPicture(string icon) => Icon.Sprite = Theme.Picture("icons/" + icon);

    protected override void OnFrame()
    {
        if (BattleInfoUI.Instance?.GetCountScore(nID) is not { } count || count == _shown) return;
        _shown = count;
        CountText.Value = "×" + count.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>How much of what the stage asks for has been reached.</summary>
public class KillActivityUI : ScoreUIBase
{
    [Bound] private readonly Gauge KillScoreBar = null!;
    [Bound] private readonly Text KillScoreText = null!;

    private float _shown = -1;
    private int _base;

    public override void SetNParam0(int nSet) => _base = nSet;

    public override void Init()
    {
        KillScoreBar.Jump(0);
        Show(0);
    }

    /// <summary>From 0 to 1. Where nothing is asked for there is nothing to fill.</summary>
    protected virtual float Part => BattleInfoUI.Instance is { nCampaignTotalScore: > 0 } hud ? Math.Min(1, (hud.nGetCampaignScore - _base) / (float)hud.nCampaignTotalScore) : 0;

    protected override void OnLateFrame() => Show(Part);

    private void Show(float part)
    {
        if (part == _shown) return;
        KillScoreBar.Amount = _shown = part;
        KillScoreText.Value = Texts.GetStr("PERCENT", (part * 100).ToString("0.0", CultureInfo.CurrentCulture));
    }
}

/// <summary>How dark the player's hero has become. He stays so when the curse is over.</summary>
public sealed class KillActivityUI2 : KillActivityUI
{
    private int _stacks, _most = 1;

    protected override float Part
    {
        get
        {
            if (StageUpdate.GetMainPlayerVC() is not { } hero) return 0;
            int sum = 0;
            foreach (PerBuff buff in hero.selfBuffManager.listBuffs)
                if (buff.Kind == PerBuffManager.BUFF_TYPE.DEBUFF_BLACK) (sum, _most) = (sum + buff.nStack, Math.Max(_most, buff.refCTable.n_MAX_STACK));
            _stacks = Math.Min(_most, Math.Max(_stacks, sum));
            return (float)_stacks / _most;
        }
    }
}

/// <summary>The damage done to somebody whom everybody fights. What counts has an end; there it turns red.</summary>
public sealed class ContributionUI : ScoreUIBase
{
    private const float Pause = 0.3f;
    private const int Near = 10;

    [Bound] private readonly Text ContributionNowNum = null!;

    private int _now;
    private float _wait;

    public override void Init() => ContributionNowNum.Value = "0";

    private static int Limit => (StageType)(BattleInfoUI.Instance?.NowStageTable?.n_TYPE ?? 0) switch
    {
        StageType.Crusade => VarnoConst.GUILD_CRUSADE_LIMIT,
        StageType.RaidBoss => VarnoConst.RAID_DAMAGE_LIMIT,
        _ => int.MaxValue,
    };

    protected override void OnFrame()
    {
        if ((_wait -= GameTime.Delta) > 0) return;
        int goal = Math.Min(Limit, VarnoBattleServerManager.Instance.GetMainPlayerPower()), gap = goal - _now;
        if (gap <= 0)
        {
            _wait = Pause;
            return;
        }
        _now = gap < Near ? goal : _now + gap / Near;
        ContributionNowNum.Value = _now.Grouped();
        if (_now == Limit) ContributionNowNum.Color = Theme.Color("ember");
    }
}
