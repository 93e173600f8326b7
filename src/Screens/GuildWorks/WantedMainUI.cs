using Varno.Game.Guild;
using Varno.Game.Stages;
using Varno.Screens.Research;
using Varno.Screens.Rewards;
using Wish = Varno.Shared.Errands.Wish;

namespace Varno.Screens.GuildWorks;

/// <summary>Errands: what there is to do, what each wishes for, and who goes.</summary>
public sealed class WantedMainUI : VarnoUIBase
{
    /// <summary>Seconds between two guesses at how an errand may end.</summary>
    private const float Guessing = .5f;

    [Bound] private WantedTargetUnit[] units = [];
    [Bound] private Text textTitle = null!, textDesc = null!, textHelps = null!, textEnergy = null!, textTime = null!;
    [Bound] private ItemIconWithAmount[] rewards = [];
    [Bound] private Text[] wishes = [], rates = [];
    [Bound] private SceneObject[] met = [], odds = [];
    [Bound] private Gauge[] rateBars = [];
    /// <summary>The last place is a friend's.</summary>
    [Bound] private CommonIconBase[] crewIcons = [];
    [Bound] private SceneObject[] crewPlaces = [];
    [Bound] private Button[] addBtns = [];
    [Bound] private SceneObject panelNormal = null!, panelStarted = null!, panelFinished = null!, received = null!;
    /// <summary>Until the next errands come.</summary>
    [Bound] private Countdown panelReceived = null!;

    private int _selected, _errand;
    private List<NetCharacterInfo> _crew = [];
    private WantedMemberInfo? _friend;
    /// <summary>They are out, or have come back.</summary>
    private bool _hasGone;

    private static WantedSystem Wanted => WantedSystem.Instance;
    private WantedTargetInfo Errand => Wanted.WantedTargetInfoCacheList[_selected];
    private WantedConditionFlag Met => Errands.Met(Errand.WantedAttrData, [.. _crew.Append(_friend?.CharacterInfo).OfType<NetCharacterInfo>().Select(hero => (hero.CharacterID, (int)hero.Star))]);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Select(0);
    }

    protected override void OnEnabled()
    {
        this.Hear(Wanted.OnChangedEvent, Refresh);
        this.Hear(EventManager.ID.CHANGE_DAY, () => Wanted.ReqRetrieveWantedInfo());
    }

    internal void Select(int index)
    {
        _selected = index;
        Refresh();
    }

    private void Disband() => (_crew, _friend) = ([], null);

    internal void Refresh()
    {
        List<WantedTargetInfo> all = Wanted.WantedTargetInfoCacheList;
        for (int i = 0; i < units.Length; i++)
        {
            units[i].Show(i < all.Count);
            if (i < all.Count) units[i].Show(all[i], i, i == _selected);
        }
        if (_selected >= all.Count) return;
        WANTED_TABLE row = Errand.WantedAttrData;
        StandBefore(row.s_STAGE_ICON);
        WantedTargetState state = Errand.State;
        Dictionary<string, LOCALIZATION_TABLE> words = VarnoTextDataManager.Instance.WANTEDTEXT_TABLE_DICT;
        (textTitle.Value, textDesc.Value) = (VarnoGameUtility.GetL10nValue(words, row.w_NAME), VarnoGameUtility.GetL10nValue(words, row.w_TIP));
        foreach ((ItemIconWithAmount icon, (int item, int amount)) in rewards.Zip(Errands.Rewards(row))) icon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = amount });
        (panelNormal.IsOn, panelStarted.IsOn) = (state == WantedTargetState.Normal, state == WantedTargetState.Started);
        panelFinished.IsOn = state == WantedTargetState.Finished;
        received.IsOn = panelReceived.SceneObject.IsOn = state == WantedTargetState.Received;
        if (received.IsOn) panelReceived.Begin(VarnoGameManager.Instance.GetNextDay());
        (textEnergy.Value, textTime.Value) = (row.n_WANTEDAP.Grouped(), Countdown.Of(row.n_WANTEDTIME));
        int helps = Math.Max(0, VarnoConst.GUILD_WANTED_HELP - Wanted.UsedHelpCount);
        (textHelps.Value, textHelps.Color) = (Texts.GetStr("GUILD_WANTED_HELPS", helps, VarnoConst.GUILD_WANTED_HELP), Theme.Color(helps > 0 ? "mist" : "copper"));
        ShowCrew(state);
    }

    private void ShowCrew(WantedTargetState state)
    {
        // Each errand begins with nobody chosen. A new day, or crystals, may have brought another one here, or the same one once more.
        if (_errand != Errand.WantedInfo.WantedID || _hasGone && state == WantedTargetState.Normal) Disband();
        _errand = Errand.WantedInfo.WantedID;
        _hasGone = state != WantedTargetState.Normal;
        if (_hasGone)
        {
            // Whoever is out is shown as he went.
            _crew = [.. Errand.WantedInfo.CharacterIDs.Select(id => Net.dicCharacter.GetValueOrDefault(id)?.netInfo).OfType<NetCharacterInfo>()];
            _friend = Errand.WantedInfo.WantedHelpInfo is { } help ? new(CommonIconBase.GetFakeCharacter(help.CharacterID, help.CharacterStar)) : null;
        }
        for (int i = 0; i < crewIcons.Length; i++)
        {
            NetCharacterInfo? hero = i == crewIcons.Length - 1 ? _friend?.CharacterInfo : _crew.ElementAtOrDefault(i);
            crewPlaces[i].IsOn = hero is not null;
            // Nobody joins a crew that has gone.
            addBtns[i].Show(!_hasGone);
            if (hero is not null) crewIcons[i].SetupWanted(i, hero, null, true);
        }
        WantedConditionFlag flags = Met;
        (Wish Kind, int X, int Y)[] all = Errands.WishesOf(Errand.WantedAttrData);
        for (int i = 0; i < wishes.Length; i++)
        {
            (Wish kind, int x, int y) = all[i];
            wishes[i].Value = kind switch
            {
                Wish.None => "",
                Wish.Hero => Texts.GetStr("GUILD_WANTED_CONDITION_3", x, Tables.GetHeroName(y) is { Length: > 0 } hero ? hero : "--"),
                _ => Texts.GetStr($"GUILD_WANTED_CONDITION_{(int)kind}", x, y),
            };
            met[i].IsOn = flags.HasFlag((WantedConditionFlag)(1 << i));
        }
        int[] chances = Errands.Chances(Errand.SuccessAttrData, flags);
        foreach (SceneObject line in odds) line.IsOn = state != WantedTargetState.Received;
        // Nobody knows how it ends before somebody is chosen.
        bool isOpen = !_hasGone && _crew.Count == 0 && _friend is null;
        for (int i = 0; i < rates.Length; i++) (rates[i].Value, rateBars[i].Amount) = (isOpen ? "???" : chances[i].Percent(), chances[i] / 100f);
        CancelCalls(nameof(Guess));
        if (isOpen) CallLater(nameof(Guess), 0, Guessing);
    }

    /// <summary>The bars play until somebody is chosen.</summary>
    public void Guess()
    {
        float usual = LooseRandom.Range(0f, 1f), good = LooseRandom.Range(0f, 1 - usual);
        (rateBars[0].Amount, rateBars[1].Amount, rateBars[2].Amount) = (usual, good, 1 - usual - good);
    }

    public void OnClickAutoButton()
    {
        PlayUISE(SystemSE.OK);
        List<int>? crew = Errands.Recommend(Errand.WantedAttrData, WantedSystem.Heroes.Select(hero => (hero.CharacterInfo.CharacterID, (int)hero.CharacterInfo.Star)).ExceptBy(Wanted.DepartedCharacterCacheList, hero => hero.CharacterID));
        if (crew is null) CommonUIHelper.ShowCommonTipUI("GUILD_WANTED_WARN_3");
        Disband();
        _crew = [.. (crew ?? []).Select(id => Net.dicCharacter[id].netInfo!)];
        Refresh();
    }

    public void OnClickCrew()
    {
        if (Errand.State != WantedTargetState.Normal) return;
        UI.Open(WantedMemberSelectUI.Id, choice => choice.Setup("GUILD_WANTED_CREW", WantedSystem.Heroes, [.. _crew.Select(hero => new WantedMemberInfo(hero))], Errands.MostMembers, chosen =>
        {
            _crew = [.. chosen.Select(member => member.CharacterInfo)];
            Refresh();
        }));
    }

    public void OnClickFriendButton()
    {
        if (Errand.State != WantedTargetState.Normal) return;
        if (Wanted.UsedHelpCount >= VarnoConst.GUILD_WANTED_HELP) CommonUIHelper.ShowCommonTipUI("GUILD_WANTED_WARN_4");
        else UI.Open(WantedMemberSelectUI.Id, choice => choice.Setup("GUILD_WANTED_FRIEND", Wanted.FriendInfoList, _friend is { } friend ? [friend] : [], 1, chosen =>
        {
            _friend = chosen.FirstOrDefault();
            Refresh();
        }));
    }

    public void OnClickDepartureButton()
    {
        if (Player.GetStamina() < Errand.WantedAttrData.n_WANTEDAP) StageHelper.OfferEnergy();
        else if (!Met.HasFlag(WantedConditionFlag.BasicCondition)) CommonUIHelper.ShowCommonTipUI("GUILD_WANTED_INCOMPATIBLE");
        else Wanted.ReqWantedStart(Errand.WantedInfo.Slot, _crew.Select(hero => hero.CharacterID), _friend?.HelpInfo, () => PlayUISE(SystemSE.GO));
    }

    public void OnClickRefreshButton() => ResearchUI.AskCrystals("GUILD_WANTED_OTHER", "GUILD_WANTED_WARN_1", VarnoConst.GUILD_WANTED_RESET, () => Wanted.ReqRefreshWantedSlot(Errand.WantedInfo.Slot));

    public void OnClickCompleteButton()
    {
        int left = Math.Max(1, Errand.WantedInfo.FinishTime - (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        ResearchUI.AskCrystals("RESEARCH_FAST_COMBINE", "GUILD_WANTED_WARN_2", Errands.PriceOfHaste(left, VarnoConst.GUILD_WANTED_RATIO, VarnoConst.GUILD_WANTED_FAST), () => Receive(true));
    }

    public void OnClickReceiveButton() => Receive(false);

    private void Receive(bool isBoost) => Wanted.ReqReceiveWanted(Errand.WantedInfo.Slot, isBoost, static (found, success) =>
    {
        (PopupTheme theme, string title) = success switch
        {
            WantedSuccessType.HugeSuccess => (PopupTheme.GoldenWithGlow, "GUILD_WANTED_RATESUPER"),
            WantedSuccessType.BigSuccess => (PopupTheme.Purple, "GUILD_WANTED_RATEGOOD"),
            _ => (PopupTheme.Blue, "GUILD_WANTED_RATECOMMON"),
        };
        if (found.Count > 0) UI.Open(RewardScreens.ThemedRewards, popup =>
        {
            popup.Setup(found, 0, theme);
            popup.ChangeTitle(Texts.GetStr(title));
        });
    });
}

/// <summary>An errand in the row at the left: where it leads, how hard it is, and how far the crew is.</summary>
public sealed class WantedTargetUnit : Component
{
    private const string Pictures = "texture/2d/ui/guildworks";

    [Bound] private Image picture = null!;
    [Bound] private Text textName = null!, textState = null!;
    [Bound] private Countdown textTime = null!;
    [Bound] private StarClearComponent stars = null!;
    [Bound] private SceneObject selected = null!, progress = null!, receive = null!, done = null!;

    private int _index;

    private WantedMainUI Page => SceneObject.GetAbove<WantedMainUI>()!;

    public void Show(WantedTargetInfo errand, int index, bool isSelected)
    {
        _index = index;
        picture.Load(Pictures, errand.WantedAttrData.s_ICON, Color.White);
        textName.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.WANTEDTEXT_TABLE_DICT, errand.WantedAttrData.w_NAME);
        stars.SetActiveStar(errand.WantedAttrData.n_STAR);
        WantedTargetState state = errand.State;
        (selected.IsOn, progress.IsOn) = (isSelected, state != WantedTargetState.Normal);
        (receive.IsOn, done.IsOn) = (state == WantedTargetState.Finished, state == WantedTargetState.Received);
        textState.SceneObject.IsOn = state is WantedTargetState.Finished or WantedTargetState.Received;
        textState.Key = state == WantedTargetState.Finished ? "GUILD_WANTED_BACK" : "GUILD_WANTED_DONE";
        if (textTime.SceneObject.IsOn = state == WantedTargetState.Started) textTime.Begin(errand.WantedInfo.FinishTime, Page.Refresh);
        else textTime.Stop();
    }

    public void OnClickSelectionButton() => Page.Select(_index);
}
