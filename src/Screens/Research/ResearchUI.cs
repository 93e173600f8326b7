using Varno.Game.Events;
using Varno.Game.Research;
using Varno.Game.Shop;
using Varno.Screens.Shop;
using Talk = Varno.Game.Research.ResearchHelper.ResearchNaviTalk;

namespace Varno.Screens.Research;

/// <summary>The Lab: tests that take materials and time on its tables, the free ones of the day, and Tiri, who keeps some distance.</summary>
public sealed class ResearchUI : VarnoUIBase, ILabScreen
{
    private const int MostTables = 5;
    private const int Hello = 23, NewTable = 24, Taken = 25, Working = 26, Ready = 27, Hurried = 33;
    private const string TestsOf = "RESEARCH_TAB_RESEARCH";

    [Bound] private Text textLevel = null!, textExp = null!, textSlots = null!, textTalk = null!, textService = null!, textServiceTime = null!;
    [Bound] private Gauge imgExp = null!;
    [Bound] private SceneObject[] places = [];
    [Bound] private ResearchIcon[] iconResearch = [];
    [Bound] private SceneObject addPlace = null!, pageNormal = null!, pageFree = null!, service = null!, emptyNote = null!;
    [Bound] private RectTransform storageRoot = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private ResearchCell cell = null!;
    [Bound] private FreeResearchCell[] freeCells = [];

    private LabPage _page;
    private int _parameter, _menuLevel, _voice, _nextVoice;
    private StorageComponent? _menu;

    private static ResearchHelper Lab => ResearchHelper.Instance;
    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    private static int Level => Lab.GetResearchRowByExp(Player.GetResearchExp()).n_ID;
    /// <summary>Those that are on, and those that are over while a test of theirs still stands on a table.</summary>
    private static IEnumerable<EVENT_TABLE> Festivals => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_RESEARCH, Now)
        .Concat(ExtendDataHelper.Instance.GetEventTableRemainByType(EventType.EVENT_RESEARCH, Now).Where(e => Lab.IsAnyResearchOfLevel(e.n_TYPE_X)));

    protected override string Speaker => AudioManager.NAVI_MENU;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.CHANGE_DAY, () => { if (IsVisible) GoHome(); });
        this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, ShowPrices);
    }

    protected override void OnReturned()
    {
        if (GameServerService.Instance.DayChange) GoHome();
        else Refresh();
    }
    private static void GoHome() => UIManager.Instance.BackToHometop(true, true);

    public override void Setup() => Setup(LabPage.Free, 0);

    public void Setup(LabPage page, int parameter)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        bool isLesson = VarnoConst.TUTORIAL_RESEARCH != 0 && !Player.TutorialDone(VarnoConst.TUTORIAL_RESEARCH);
        // Whoever looks for a test of a later level sees those that lead to it.
        (_page, _parameter) = isLesson ? (LabPage.Normal, 1) : (page, page == LabPage.Normal ? Math.Min(parameter, Level) : Math.Max(0, parameter));
        ShowHead();
        BuildMenu();
    }

    /// <summary>Shows what has changed, on the same page.</summary>
    public void Refresh()
    {
        if (!Exists(this)) return;
        ShowHead();
        if (Level != _menuLevel) BuildMenu();
        else
        {
            _menu?.UpdateHint();
            if (_page == LabPage.Free) ShowFree();
            else ShowTests(isNew: false);
            Speak();
        }
    }

    /// <summary>A table is done, perhaps while another one is being drawn.</summary>
    internal void Finished() => CallLater(nameof(Refresh), 0);

    private void ShowHead()
    {
        int level = Level, before = Lab.GetResearchRowByLevel(level - 1)?.n_TOTAL_RESEARCHEXP ?? 0;
        int have = Player.GetResearchExp() - before, need = Lab.GetResearchRowByLevel(level)?.n_RESEARCHEXP ?? 0;
        textLevel.Value = Texts.GetStr("RESEARCH_LEVEL", level);
        bool isTop = Lab.GetResearchRowByLevel(level + 1) is not { n_RESEARCHEXP: > 0 };
        textExp.Value = isTop ? "" : $"{have.Grouped()}/{need.Grouped()}";
        imgExp.Amount = isTop ? 1 : (float)have / need;

        NetResearchInfo[] tables = [.. Net.researchInfo.dicResearch.Values];
        textSlots.Value = Texts.GetStr("RESEARCHING_COUNT", tables.Count(t => t.ResearchID != 0), tables.Length);
        for (int i = 0; i < places.Length; i++)
        {
            places[i].IsOn = i < tables.Length;
            if (i < tables.Length) iconResearch[i].Show(tables[i]);
        }
        addPlace.IsOn = tables.Length < MostTables;
    }

    private void BuildMenu()
    {
        _menuLevel = Level;
        List<StorageInfo> entries = [.. Festivals.Select(e => Entry("RESEARCH_TAB_EVENT", LabPage.Event, e.n_TYPE_X)), Entry("RESEARCH_TAB_FREE", LabPage.Free, 0)];
        for (int level = _menuLevel; level > 0; level--) entries.Add(Entry(TestsOf + level, LabPage.Normal, level));
        int chosen = entries.FindIndex(e => e.Param is [LabPage page, int parameter] && page == _page && (page == LabPage.Free || parameter == _parameter));
        if (_menu is not null) Remove(_menu.SceneObject.Transform.Parent!.SceneObject);
        StorageGenerator.Load("StorageComp00", entries, Math.Max(0, chosen), 0, storageRoot, menu => _menu = ((SceneObject)menu!).GetBelow<StorageComponent>());
    }

    private StorageInfo Entry(string key, LabPage page, int parameter) => new(key, ClickCb: Turn, isNewChecker: IsReady) { Param = [page, parameter], Icon = page switch { LabPage.Event => "time", LabPage.Free => "gift", _ => "research" } };

    private static bool IsReady(object?[] entry) =>
        entry is [LabPage page, int parameter] && (page == LabPage.Free ? Lab.IsAnyFreeResearchCouldBeRetrieved() : Lab.IsAnyNormalResearchDoneByLevel(parameter));

    private void Turn(object? entry)
    {
        if (entry is not StorageInfo { Param: [LabPage page, int parameter] }) return;
        bool isOther = page != _page || parameter != _parameter;
        (_page, _parameter) = (page, parameter);
        (pageFree.IsOn, pageNormal.IsOn) = (page == LabPage.Free, page != LabPage.Free);
        if (page == LabPage.Free) ShowFree();
        else ShowTests(isNew: true);
        LedTo ??= page == LabPage.Free ? Array.Find(freeCells, free => free.Way is not null)?.Way : scrollRect.SceneObject.GetBelow<ResearchCell>()?.Way;
        Speak(isSilent: isOther);
    }

    private void ShowTests(bool isNew)
    {
        int before = Lab.FilteredDataCount;
        Lab.CollectUIViewData(_parameter, true, true, true);
        emptyNote.IsOn = Lab.FilteredDataCount == 0;
        if (isNew || Lab.FilteredDataCount != before) scrollRect.Fill(cell.SceneObject, Lab.FilteredDataCount);
        else scrollRect.Refresh();
        // Whoever has paid for the end of a test stays with it: arrows would begin anew at the first one, and the next stroke would begin that.
        if (LedTo is { SceneObject.IsOnInHierarchy: false }) LedTo = LedTo.SceneObject.GetAbove<ResearchCell>()?.Way ?? LedTo;
        ShowService(ServiceType.ResearchSpeedup, "-");
    }

    /// <summary>What was missing for a test may have been found elsewhere.</summary>
    private void ShowPrices()
    {
        if (_menu is not null && _page != LabPage.Free) scrollRect.Refresh();
    }

    private void ShowFree()
    {
        ResearchHelper.FreeSearchItem[] tests = Enum.GetValues<ResearchHelper.FreeSearchItem>();
        for (int i = 0; i < freeCells.Length; i++) freeCells[i].Setup((int)tests[i]);
        // Whoever has taken something comes to what he can take next, and not to a picture.
        if (LedTo is { SceneObject.IsOnInHierarchy: false }) LedTo = Array.Find(freeCells, free => free.Way is not null)?.Way ?? LedTo;
        ShowService(ServiceType.ResearchAPIncrease, "+");
    }

    /// <summary>What a bought service adds to this page, and how long it still does.</summary>
    private void ShowService(ServiceType kind, string sign)
    {
        int bonus = Bonus(kind);
        service.IsOn = bonus != 0;
        textService.Value = sign + bonus.Percent();
        textServiceTime.Value = ServiceHelper.Instance.CurrentTable is { } row && ServiceHelper.Instance.GetServiceRemainTime(row.n_ID, out string left) ? left : "";
    }

    internal static int Bonus(ServiceType kind) => ServiceHelper.Instance.GetServiceBonusValue(kind, StageType.None, 0, BonusType.BONUS_NONE);

    /// <summary>Tiri's line, and her voice when she has something new to say. Turning pages doesn't make her talk.</summary>
    private void Speak(bool isSilent = false)
    {
        (string line, int voice) = (_page == LabPage.Free ? Lab.GetFreeResearchTalk() : Lab.GetNormalResearchTalk()) switch
        {
            Talk.FREE_RESEARCH_GET => ("RESEARCH_TALK_GET", Ready),
            Talk.FREE_RESEARCH_MISS => ("RESEARCH_TALK_MISS", Hello),
            Talk.FREE_RESEARCH_ING or Talk.RESEARCH_ING => ("RESEARCH_TALK_ING", Working),
            Talk.FREE_RESEARCH_ALLCLEAR => ("RESEARCH_TALK_ALLCLEAR", Hello),
            Talk.RESEARCH_FINISH => ("RESEARCH_TALK_FINISH", Ready),
            _ => ("RESEARCH_TALK_DEFAULT", Hello),
        };
        textTalk.Key = line;
        bool isNew = _nextVoice != 0 || voice != _voice;
        _voice = voice;
        if (isSilent || !isNew) return;
        PlayLineSoon(_nextVoice != 0 ? _nextVoice : voice);
        _nextVoice = 0;
    }

    /// <summary>Another table is paid for in the window that sells refills.</summary>
    public void OnUnlockResearchSlot()
    {
        int[] prices = [VarnoConst.RESEARCH_SLOT_MATERIAL1, VarnoConst.RESEARCH_SLOT_MATERIAL2, VarnoConst.RESEARCH_SLOT_MATERIAL3, VarnoConst.RESEARCH_SLOT_MATERIAL4, VarnoConst.RESEARCH_SLOT_MATERIAL5];
        if (prices.ElementAtOrDefault(Net.researchInfo.dicResearch.Count) is not (not 0 and var recipe) || !Data.MATERIAL_TABLE_DICT.TryGetValue(recipe, out MATERIAL_TABLE? price)) return;
        string coin = Tables.GetItemName(price.n_MATERIAL_1);
        UI.Open(new ScreenId<ChargeStaminaUI>("UI_ChargeStamina"), window => window.CustomSetup(ChargeType.ResearchSlot, price.n_MATERIAL_MOUNT1, 1, price.n_MATERIAL_1, VarnoConst.ITEMID_RESEARCH_SLOT,
            Texts.GetStr("RESEARCH_SLOT_EXPANSION"), Texts.GetStr("RESEARCH_SLOT_EXPANSION_CONFIRM", coin, price.n_MATERIAL_MOUNT1),
            Texts.GetStr("CHARGE_ITEM_DESC", coin, Player.GetSpendableValue(price.n_MATERIAL_1).Grouped()), () =>
            {
                _nextVoice = NewTable;
                Refresh();
            }));
    }

    /// <summary>The time here is rounded, the server's isn't: a second later both agree.</summary>
    internal static bool IsDone(NetResearchInfo table) => table.ResearchID != 0 && table.FinishTime < Now;

    /// <summary>Takes what a table has made. What isn't finished yet costs crystals, and the player is asked.</summary>
    public void Collect(int test)
    {
        if (Lab.GetResearchInfo(test) is not { } table) return;
        if (IsDone(table)) Receive(table.Slot, isHurried: false);
        else AskCrystals("RESEARCH_FAST_COMBINE", "RESEARCH_FAST_COMBINE_CONFIRM", VarnoConst.RESEARCH_BOOST_JEWEL * LabTimes.HoursBegun(Math.Max(1, table.FinishTime - (int)Now)), () => Receive(table.Slot, isHurried: true));
    }

    internal static void AskCrystals(string verb, string question, int cost, Action yes) =>
        CommonConsumeMsgUI.Ask(Texts.GetStr(verb), Texts.GetStr(question, Tables.GetItemName(VarnoConst.ITEMID_FREE_JEWEL), cost), Texts.GetStr(verb), Texts.GetStr("COMMON_CANCEL"), cost, yes);

    private void Receive(int slot, bool isHurried) => Net.Send(new ReceiveResearchReq { Slot = slot, IsBoost = (sbyte)(isHurried ? 1 : 0) }, answer =>
        Received(answer.RewardEntities?.RewardList ?? [], isHurried ? Hurried : Taken));

    internal void Received(List<NetRewardInfo> rewards, int voice = Taken)
    {
        _nextVoice = voice;
        Refresh();
        RewardScreens.Show(rewards);
    }
}
