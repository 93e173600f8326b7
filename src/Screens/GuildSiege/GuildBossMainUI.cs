using System.Globalization;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Screens.Events;
using Varno.Screens.Rewards;

namespace Varno.Screens.GuildSiege;

/// <summary>The Guild Siege: the giant before the gate and his guards, what the player has done there, and how the guilds stand.</summary>
public sealed class GuildBossMainUI : VarnoUIBase
{
    private const string Sheet = "BGM02", Music = "bgm_sys_guild";
    /// <summary>Seconds that the news stand still, and in which they move on by a line.</summary>
    private const float Pause = 3, Slide = .6f, NewsLine = 64;

    [Bound] private BossPicture picture = null!;
    [Bound] private SceneObject prizeHint = null!;
    [Bound] private Text textBoss = null!, textStep = null!, textHpBar = null!;
    [Bound] private Gauge hpBar = null!;
    [Bound] private Countdown textEventTime = null!;
    [Bound] private SceneObject _goMainBossSelected = null!;
    [Bound] private CrusadeGuardianUnit[] _guardianUnitList = [];
    [Bound] private Text _textChallengeNum = null!, _textContributionNum = null!, _textBonusNum = null!, _textRanking = null!;
    [Bound] private CrusadeGuildLine[] guilds = [];
    /// <summary>Those in view, and the one that comes next.</summary>
    [Bound] private CrusadeTimeInfo[] news = [];
    [Bound] private RectTransform newsLines = null!;
    [Bound] private SceneObject noNews = null!;
    [Bound] private Button _btnDeploy = null!;

    private string _shown = "";
    private int _rank, _firstNews;

    private static CrusadeSystem Siege => CrusadeSystem.Instance;
    private static bool IsAgainstGiant => Siege.LastTargetGuardianIndex == CrusadeSystem.None;

    /// <summary>Where the giant stands after the steps that he has been driven back.</summary>
    private static STAGE_TABLE? GiantsPlace => CrusadeSystem.Row is { } row && Sieges.Giant(row, Data.STAGE_TABLE_DICT.Values) is { Count: > 0 } places ? Hills.At(places, Siege.BossInfoCache.BossStep) : null;

    public override bool TakesEnter => true;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        string[] own = Data.EVENT_TABLE_DICT.GetValueOrDefault(Siege.EventID)?.s_BGM.Split(',') ?? [];
        if (own.Length == 2) PlayOwnMusic(own[0], own[1]);
        else PlayOwnMusic(Sheet, Music);
        // The clock turns with the siege's last second, which still belongs to it.
        SiegeClock.Show(textEventTime, _ => _btnDeploy.Interactable = VarnoGameManager.Instance.ServerUnixTimeNowUTC < Siege.EventEndTime);
        Refresh();
    }

    /// <summary>Others may have fought the giant while the player got ready. He has asked for nothing, and presses on.</summary>
    protected override void OnReturned()
    {
        if (Siege.CheckInEventTime() && Siege.CanPlayThisEvent) Siege.CheckCrusadeInfo(() =>
        {
            UIManager.Instance.HearAgain();
            ShowFoes();
        });
    }

    protected override void OnEnabled()
    {
        this.Hear(Siege.OnAddChallengeCountEvent, ShowTries);
        this.Hear(EventManager.ID.BACK_TO_HOMETOP, OnClickCloseBtn);
        this.Hear(EventManager.ID.CHANGE_DAY, Renew);
    }

    private void Refresh()
    {
        // The week has ended while the player looked on: there is nothing to see before the next siege, nor to fetch or to buy here.
        if (Exists(this) && !Siege.HasEvent)
        {
            UI.Find(EventRewardDialog.Id)?.CloseWhenOpen();
            (UI.Find(ShopScreens.Refill) as VarnoUIBase)?.CloseWhenOpen();
            CloseWhenOpen();
        }
        if (!Exists(this) || CrusadeSystem.Row is not { } siege || GiantsPlace is not { } place) return;
        ShowGiant(place);
        ShowChoice();
        ShowPrizeHint();
        ShowTries(null);
        _textContributionNum.Value = (Siege.PlayerInfoCache?.Score ?? 0).Grouped();
        _textBonusNum.Value = Texts.GetStr("PERCENT", string.Create(CultureInfo.CurrentCulture, $"+{CrusadeSystem.GetCrusadeBonus() * .01f:0.0#}"));
        noNews.IsOn = Siege.OnTimeRecordListCache.Count == 0;
        BeginNews();
        Net.Send(new RetrievePersonalCrusadeEventRankingReq { EventID = siege.n_ID }, answer => ShowRank(answer.CrusadeEventRanking));
        Net.Send(new RetrieveCrusadeEventRankingReq { EventID = siege.n_ID, StartRanking = 1, StopRanking = guilds.Length }, answer => ShowGuilds(answer.CrusadeEventRankingList));
        if (Siege.RewardCache.Count == 0) return;
        List<NetRewardInfo> thanks = [.. Siege.RewardCache];
        Siege.RewardCache.Clear();
        RewardPopupUI.ThankHelper(thanks);
    }

    private void ShowGiant(STAGE_TABLE place)
    {
        if (_shown != place.w_BOSS_INTRO) picture.Show(_shown = place.w_BOSS_INTRO);
        long health = Hills.Health(place, Data.MOB_TABLE_DICT.Values), left = Siege.BossInfoCache.TotalHP;
        (textBoss.Value, textStep.Value) = (Texts.GetStr("BOSS_NAME_" + place.w_BOSS_INTRO), Texts.GetStr("GUILD_SIEGE_STEP", Siege.BossInfoCache.BossStep));
        (hpBar.Amount, textHpBar.Value) = (Math.Min(1, (float)left / Math.Max(1, health)), $"{left.Grouped()} / {health.Grouped()}");
    }

    /// <summary>All fights of the guild pass by, unless there is room for them.</summary>
    private void BeginNews()
    {
        Tweens.CancelOwner(newsLines);
        CancelCalls(nameof(PassBy));
        _firstNews = 0;
        ShowNews();
        if (Siege.OnTimeRecordListCache.Count >= news.Length) CallLater(nameof(PassBy), Pause, Pause);
    }

    private void ShowNews()
    {
        List<NetCrusadeOnTimeRecord> all = Siege.OnTimeRecordListCache;
        newsLines.AnchoredPosition = default;
        for (int i = 0; i < news.Length; i++) news[i].Show(all.Count < news.Length ? all.ElementAtOrDefault(i) : all[(_firstNews + i) % all.Count]);
    }

    public void PassBy() => Tweens.Value(newsLines, 0f, NewsLine, Slide, way => newsLines.AnchoredPosition = new(0, way)).With(Ease.CubicInOut).OnComplete(() =>
    {
        _firstNews++;
        ShowNews();
    });

    /// <summary>Whom the player fights next, and who lends a hand.</summary>
    private void ShowChoice()
    {
        _goMainBossSelected.IsOn = IsAgainstGiant;
        for (int i = 0; i < _guardianUnitList.Length; i++)
        {
            _guardianUnitList[i].Show(i < Siege.GuardInfoCacheList.Count);
            if (i < Siege.GuardInfoCacheList.Count) _guardianUnitList[i].Show(Siege.GuardInfoCacheList[i], i);
        }
    }

    private void ShowTries(NetChargeInfo? _) => _textChallengeNum.Value = $"{Siege.PlayerInfoCache?.BattleCount ?? 0}/{VarnoConst.GUILD_CRUSADE_PLAYNUMBER}";

    private void ShowRank(CrusadeEventRankingInfo? own)
    {
        if (!Exists(this)) return;
        _rank = own?.Ranking ?? 0;
        _textRanking.Value = _rank > 0 ? $"{Texts.GetStr("EVENT_PLACE", _rank.Grouped())} · {own!.Score.Grouped()}" : Texts.GetStr("NOT_FINISHED");
    }

    private void ShowGuilds(List<CrusadeEventRankingInfo> best)
    {
        if (!Exists(this)) return;
        for (int i = 0; i < guilds.Length; i++) guilds[i].Show(best.ElementAtOrDefault(i), i + 1);
    }

    public void OnSelectMainBossEvent() => Choose(CrusadeSystem.None);

    /// <summary>A guard who stands is the next to be fought; one who rests lends a hand.</summary>
    internal void Choose(int guard)
    {
        if (guard != CrusadeSystem.None && CrusadeSystem.IsBeaten(Siege.GuardInfoCacheList[guard]))
        {
            PlayUISE(SystemSE.OK);
            Siege.TakeAlong(guard);
        }
        else Siege.LastTargetGuardianIndex = guard;
        ShowChoice();
    }

    /// <summary>A guard is up again: the server tells how all stand now.</summary>
    internal void Renew() => Siege.RetrieveCrusadeInfo(Refresh);

    public void OnClickBattleDeployBtn()
    {
        if (IsAgainstGiant && Siege.PlayerInfoCache is { BattleCount: 0 }) StageHelper.OfferTries(ChargeType.CrusadeChallenge);
        else if (CanFight("EVENT_OUTDATE"))
        {
            int meant = Siege.LastTargetGuardianIndex;
            Siege.CheckCrusadeInfo(() => Prepare(meant));
        }
    }

    private static bool CanFight(string closed)
    {
        string? obstacle = !Siege.CheckInEventTime() ? closed : !Siege.CanPlayThisEvent ? "GUILD_CRUSADE_WARN_1" : null;
        if (obstacle is not null) CommonUIHelper.ShowCommonTipUI(obstacle);
        return obstacle is null;
    }

    /// <summary>As the server has just told. Returns where the giant stands.</summary>
    private STAGE_TABLE? ShowFoes()
    {
        if (!Exists(this) || GiantsPlace is not { } place) return null;
        ShowGiant(place);
        ShowChoice();
        return place;
    }

    private void Prepare(int meant)
    {
        // Others have fought him meanwhile.
        if (ShowFoes() is not { } place) return;
        // Somebody else was quicker with that guard. Whether it shall be the giant now, and one of the tries, the player says himself.
        if (Siege.LastTargetGuardianIndex != meant) return;
        if (!IsAgainstGiant) place = Data.STAGE_TABLE_DICT[Siege.GuardInfoCacheList[Siege.LastTargetGuardianIndex].StageID];
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(place, IsAgainstGiant ? StageMode.Contribute : StageMode.Normal);
            // Guards tire nobody.
            check.SetOccasion(IsAgainstGiant ? Siege.Occasion : Siege.Occasion with { UsedHeroes = new HashSet<int>(), UsedWeapons = new HashSet<int>() });
        });
    }

    public void OnClickAddChallengeNumBtn()
    {
        if (CanFight("CANNOT_BUY_CHALLENGE_COUNT")) UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.CrusadeChallenge, 0));
    }

    public void OnClickRules()
    {
        if (GiantsPlace is { } place) UI.Open(RuleBonusDialog.Id, rules => rules.Setup(place));
    }

    public void OnClickBattleRecord() => UI.Open(CrusadeRecordUI.Id);
    public void OnClickRankingBtn() => UI.Open(FriendScreens.Rankings, boards => boards.Setup(Siege.EventID));

    public void OnClickReward()
    {
        if (CrusadeSystem.Row is { } siege && GiantsPlace is { } place) UI.Open(EventRewardDialog.Id, prizes => prizes.Setup(siege, place, new() { Ranking = _rank }), closed: ShowPrizeHint);
    }

    private void ShowPrizeHint()
    {
        if (Exists(this)) prizeHint.IsOn = CrusadeSystem.Row is { } siege && MissionHelper.Instance.HasPrize(siege);
    }
}

/// <summary>A guild among the best ones.</summary>
public sealed class CrusadeGuildLine : Component
{
    [Bound] private Text textRank = null!, _guildName = null!, textScore = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;

    public void Show(CrusadeEventRankingInfo? place, int rank)
    {
        textRank.Value = rank.Grouped();
        _guildBadge.SceneObject.IsOn = place is not null;
        (_guildName.Value, textScore.Value) = (place?.GuildInfo?.GuildName ?? "–", place?.Score.Grouped() ?? "");
        if (place?.GuildInfo is { } guild) _guildBadge.Setup(guild.Badge, guild.BadgeColor / 360f);
    }
}

/// <summary>Who has fought the giant, when, and with what effect.</summary>
public sealed class CrusadeTimeInfo : Component
{
    [Bound] private Text TimeInfoText = null!, AttackTimeText = null!, textScore = null!;
    [Bound] private PlayerIconBase portrait = null!;

    public void Show(NetCrusadeOnTimeRecord? hit)
    {
        SceneObject.IsOn = hit is not null;
        if (hit is null) return;
        (TimeInfoText.Value, textScore.Value) = (Player.NameOf(hit.NickName), hit.Score.Grouped());
        DateTime time = DateTimeHelper.FromEpochLocalTime(hit.BattleTime), now = DateTimeHelper.FromEpochLocalTime((int)VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        AttackTimeText.Value = time.Date == now.Date ? time.ToTimeString() : time.ToShortDayString();
        portrait.Setup(hit.PortraitID);
    }
}
