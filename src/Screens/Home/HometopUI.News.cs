using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Game.Tutorial;

namespace Varno.Screens.Home;

/// <summary>What is new on the home screen: banners, festivals, and the notices.</summary>
public partial class HometopUI
{
    private const int NewPlayers = 15, MostBesideBanner = 6;
    private static readonly Vector2 BannerSize = new(480, 216);

    [Bound] protected RectTransform bannerRoot = null!;
    [Bound] protected SceneObject imgBannerDot = null!;
    [Bound] protected SceneObject eventRoot = null!;
    [Bound] protected EventCell eventCell = null!;

    private readonly List<Image> listBannerDot = [];
    private List<BANNER_TABLE> _banners = [];
    private VarnoBannerComponent? bannerComponent;
    private bool clickEventWeb, _hasFirstSteps;
    /// <summary>When the next festival or banner comes or goes.</summary>
    private long _nextNews = long.MaxValue;
    /// <summary>The time by which those that are there were chosen. Before it, this machine's clock was wrong.</summary>
    private long _newsOf;

    private void LoadBanner()
    {
        List<BANNER_TABLE> banners = _banners = ExtendDataHelper.Instance.GetBannerListByOpening();
        bannerRoot.SceneObject.IsOn = banners.Count > 0;
        if (banners.Count == 0) return;
        for (int i = 0; i < banners.Count && banners.Count > 1; i++)
        {
            SceneObject dot = imgBannerDot.Copy(imgBannerDot.Transform.Parent);
            dot.IsOn = true;
            listBannerDot.Add(dot.Get<Image>()!);
        }
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/BannerComp", "BannerComp", template =>
        {
            // They may have been built anew while these were on their way.
            if (template is null || !Exists(this) || banners != _banners) return;
            bannerComponent = template.Copy(bannerRoot).Get<VarnoBannerComponent>()!;
            // Below the dots.
            bannerComponent.Transform.SiblingIndex = 0;
            bannerComponent.BannerOffsetCB = UpdateBannerDot;
            bannerComponent.Setup(banners, BannerSize, 20);
        });
    }

    private void UpdateBannerDot(int index)
    {
        for (int i = 0; i < listBannerDot.Count; i++) listBannerDot[i].Color = Theme.Color(i == index ? "gold" : "mist");
    }

    /// <summary>Builds the banners anew, because one of them has come or gone, perhaps with its festival.</summary>
    private void RefreshBanner()
    {
        if (bannerComponent is { } old) EngineObject.Remove(old.SceneObject);
        bannerComponent = null;
        foreach (Image dot in listBannerDot) EngineObject.Remove(dot.SceneObject);
        listBannerDot.Clear();
        LoadBanner();
        CheckEvent();
    }

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;

    private void CheckEvent()
    {
        ICollection<EVENT_TABLE> events = ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values;
        _newsOf = Now;
        _hasFirstSteps = MissionHelper.Instance.CheckHasNewPlayerEvent();
        // What is there for new players comes before what goes on for all.
        CreateEventCellToGO(events.Where(e => _hasFirstSteps && e is { n_TYPE: (int)EventType.EVENT_MISSION, n_TYPE_X: NewPlayers }).Concat(events.Where(e => e.n_HOMETOP == 1)));
        _nextNews = events.Where(e => e.n_HOMETOP == 1).SelectMany(e => new[] { e.s_BEGIN_TIME, e.s_END_TIME, e.s_REMAIN_TIME })
            .Concat(ExtendDataHelper.Instance.BANNER_TABLE_DICT.Values.Select(b => b.s_BEGIN_TIME))
            .Where(date => !TableTexts.IsNone(date)).Select(Tables.ServerDateToUTC).Where(time => time >= Now).DefaultIfEmpty(long.MaxValue).Min();
    }

    /// <summary>One button for each kind of festival that is on; the first of a kind gives picture and name.</summary>
    private void CreateEventCellToGO(IEnumerable<EVENT_TABLE> events)
    {
        foreach (EventCell old in eventRoot.GetAllBelow<EventCell>(includeOff: true).Where(cell => cell != eventCell).ToArray()) Remove(old.SceneObject);
        eventRoot.IsOn = false;
        int festivals = 0;
        foreach (IGrouping<int, EVENT_TABLE> kind in events.Where(Tables.IsShown).GroupBy(e => e.n_TYPE))
        {
            var type = (EventType)kind.Key;
            if (Player.GetLV() < EventLinks.Level(type) || type == EventType.EVENT_CRUSADE && !GuildSystem.Instance.HasGuild) continue;
            if (Tables.GetEventsDef(type) is not { } look)
            {
                Log.Warn($"event {kind.First().n_ID} is of a kind that the home screen can't show: {kind.Key}");
                continue;
            }
            SceneObject cell = eventCell.SceneObject.Copy(eventRoot.Transform);
            cell.IsOn = eventRoot.IsOn = true;
            cell.Get<EventCell>()!.Setup(type, look, [.. kind]);
            festivals++;
        }
        // So many need the room of the pictures.
        if (festivals > MostBesideBanner) bannerRoot.SceneObject.IsOn = false;
        ShowChat();
    }

    public void OnClickNoticeBtn()
    {
        VarnoGameManager.Instance.isGameNoticeOpen = true;
        Recheck(IconHintChk.HINT_TYPE.NEWS);
        string address = ServerConfig.Instance.GameNoticeUrl;
        if (address.Length == 0) VarnoGameManager.ShowTipDialogByKey("NOTICE_CONFIG_INFO_1");
        else
        {
            // The page is silent, because it also opens by itself.
            PlayUISE(SystemSE.WINDOW_OPEN);
            // Whoever has had enough of the daily notices can have them back here.
            UI.Open(TitleScreens.Notices, page => page.Setup(address + LocalizationScriptableObject.Instance.m_Language));
        }
    }

    /// <summary>The notices that open by themselves once a day.</summary>
    public void OnOpenNoticePopup(Callback read)
    {
        if (ServerConfig.Instance.ServerSetting?.Platform.Popup is { Length: > 0 } address)
            UI.Open(TitleScreens.Notices, page => page.Setup(address.Replace("{0}", Texts.GetPlatformLan())), VarnoGameManager.Instance.DisplayPowerupPerform + read);
        else read();
    }

    /// <summary>The pages of festivals; what the player has won there is fetched when they close.</summary>
    public void OnClickEventWebBtn()
    {
        if (clickEventWeb || !VarnoGameManager.Instance.IsLogin || TutorialUI.IsTutorialing()) return;
        clickEventWeb = true;
        Tweens.Call(this, HttpSetting.Timeout, () => clickEventWeb = false);
        VarnoGameManager.Instance.RetrieveResetTime(() =>
        {
            clickEventWeb = false;
            UI.Open(TitleScreens.WebPage, page => page.Setup(ServerConfig.Instance.GetEventUrl()), () => Net.Send(new RetrieveOperationDeliveryItemReq(), res =>
            {
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.OPERATION_EVENT);
                if (res.RewardEntities?.RewardList is { Count: > 0 } rewards) UI.Open(RewardScreens.Rewards, popup =>
                {
                    popup.Setup(rewards, 0);
                    popup.ChangeTitle(Texts.GetStr("HOME_WEB_THANKS"));
                });
            }));
        });
    }
}

/// <summary>The button of a kind of festival.</summary>
public sealed class EventCell : Component
{
    private VarnoTableHelper.EventsDef _look = null!;
    private List<EVENT_TABLE> _events = [];
    private EventType _type;

    public void Setup(EventType type, VarnoTableHelper.EventsDef look, List<EVENT_TABLE> events)
    {
        (_look, _type, _events) = (look, type, events);
        EVENT_TABLE first = events[0];
        SceneObject.Get<Face>()!.Look = "event" + _look.m_subName;
        Image icon = Transform.Find("Icon")!.SceneObject.Get<Image>()!;
        icon.Sprite = Theme.Picture("icons/" + Icon(first));
        AssetBundleScriptableObject places = AssetBundleScriptableObject.Instance;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(type == EventType.EVENT_DROP ? places.GetIconItem(first.s_IMG) : places.m_texture_ui_hometop,
            _look.sIconStr.Length > 0 ? _look.sIconStr : first.s_IMG, sprite =>
            {
                if (sprite is not null && Exists(this) && look.sDBEffect.Length == 0) icon.Sprite = sprite;
            });
        Transform.Find("Label")!.SceneObject.Get<Text>()!.Key = first.w_NAME;
        if (look.sDBEffect.Length > 0) AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(places.m_uiPath + look.sDBEffect, look.sDBEffect, moving =>
        {
            if (moving is null || !Exists(this)) return;
            moving.Copy(icon.Transform).Rect!.Stretch();
            icon.Sprite = null;
            icon.Color = Color.Clear;
        });
        ShowHint();
    }

    protected override void OnEnabled() => this.Hear<IconHintChk.HINT_TYPE>(EventManager.ID.UPDATE_HOMETOP_HINT, _ => ShowHint());

    /// <summary>Marks an event that has something for the player.</summary>
    private void ShowHint() => Transform.Find("Hint")!.SceneObject.IsOn = _events.Exists(e => _type == EventType.EVENT_MISSION ? MissionHelper.Instance.HasMissionToRetrieve(MissionType.Activity, e.n_TYPE_X) : MissionHelper.Instance.HasPrize(e));

    /// <summary>What a kind shows until its own picture is there.</summary>
    private static string Icon(EVENT_TABLE row) => (EventType)row.n_TYPE switch
    {
        EventType.EVENT_DROP => "shop",
        EventType.EVENT_LOGIN => "mail",
        EventType.EVENT_BONUS => "star",
        EventType.EVENT_PVPSEASON => "blade",
        EventType.EVENT_LABO => "research",
        EventType.EVENT_RAID_BOSS => "rocket",
        EventType.EVENT_MISSION => "task",
        EventType.EVENT_CRUSADE => "guild",
        EventType.EVENT_TOTALWAR => "shield",
        _ => Tables.GetFestivalIcon(row.n_ID),
    };

    public void OnClick() => EventLinks.Follow(_type, _events);
}
