/*
 * Puts together the crew for the Mosaic, or shows the one already on its way; Setup decides which
 * from the helper's status. OnTab, OnSort and OnClickAuto rebuild Choices, and Toggle changes
 * SetHeroes and SetWeapons, after which ShowCrew redraws places and sums. Places and list rows
 * look up the screen above them and hand their clicks to Toggle. OnClickBtnStart asks first;
 * InitializeRecordGrid then sends both lists, stores the reply in DeepRecordHelper and opens the
 * floor.
 */
using Varno.Game.Heroes;
using Varno.Game.Mosaic;
using Varno.Screens.Heroes;

namespace Varno.Screens.Mosaic;

/// <summary>
/// The crew that crosses the Mosaic: up to ten heroes and ten weapons, what each is worth and all together. Before the walk everybody who could come stands beside it; on the way its leader does.
/// </summary>
public sealed class DeepRecordTeamSetUI : VarnoUIBase
{
    [Bound] private DeepRecordTeamSetUIUnit[] places = [];
    [Bound] private CountingText textRecordTotalVal = null!, textRecordBattleVal = null!, textRecordExploreVal = null!, textRecordActionVal = null!;
    [Bound] private Toggle[] tabs = [], sorts = [];
    [Bound] private SceneObject choosing = null!, looking = null!;
    [Bound] private Text textProgressVal = null!, textTip = null!;
    [Bound] private Countdown timeLeft = null!, floorLeft = null!;
    [Bound] private ModelFigure leader = null!;
    [Bound] private LoopScroll scrollRectTop = null!;
    [Bound] private DeepRecordUseSetUITopUnit prefabTop = null!;
    [Bound] private Button btnStart = null!, AutoBtn = null!;

    /// <summary>Battle, search and steps.</summary>
    internal const int Kinds = 3;

    /// <summary>
    /// Settled once in Setup. While it is false the crew can't be changed or sorted, and the tabs
    /// only switch between its heroes and weapons.
    /// </summary>
    private bool _isEdit;

    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    /// <summary>The crew, in the order in which it was put together; the first hero leads.</summary>
    public List<int> SetHeroes { get; } = [];
    internal List<int> SetWeapons { get; } = [];
    /// <summary>
    /// Which tab is open. Set, the places and Choices all follow it, so whoever changes it has to
    /// redraw them.
    /// </summary>
    internal bool ChoosesWeapons { get; private set; }
    /// <summary>Who or what could come, the best first.</summary>
    internal List<int> Choices { get; private set; } = [];
    /// <summary>
    /// Static, so it outlives a single screen; that is why the static constructor registers a
    /// reset. When editing, Setup replaces it with the saved order before the list is filled.
    /// </summary>
    internal static CharacterHelper.SortType Order { get; private set; }

    static DeepRecordTeamSetUI() => Statics.OnReset(() => Order = default);

    public override bool TakesEnter => _isEdit;

    /// <summary>
    /// The list itself, not a copy: OnClickAuto empties and fills the crew through it.
    /// </summary>
    private List<int> Set => ChoosesWeapons ? SetWeapons : SetHeroes;

    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, () => { if (_isEdit) ShowTime(); });

    public override void Setup()
    {
        (_EscapeEvent, _isEdit) = (EscapeEvent.CLOSE_UI, Mosaic.Status == DeepRecordStatus.Edit);
        (choosing.IsOn, looking.IsOn) = (_isEdit, !_isEdit);
        textTip.Value = Texts.GetStr(Mosaic.IsSwept ? "RECORD_SWEPT" : "RECORD_TIP_CREW");
        btnStart.Show(_isEdit);
        AutoBtn.Show(_isEdit);
        CharacterHelper.SortType last = DeepRecordHelper.GetLastSortType();
        // A saved order outside this range falls back to TOTAL. The sort toggles and OnSort count
        // from BATTLE, so index 0 means BATTLE.
        Order = last is >= CharacterHelper.SortType.BATTLE and <= CharacterHelper.SortType.TOTAL ? last : CharacterHelper.SortType.TOTAL;
        tabs[0].SetQuietly(true);
        if (_isEdit)
        {
            for (int i = 0; i < sorts.Length; i++) sorts[i].SetQuietly(i == Order - CharacterHelper.SortType.BATTLE);
            ShowChoices();
            ShowTime();
        }
        else if (Mosaic.PlayerInfo is { } crew && Mosaic.MapInfo is { } map)
        {
            // Ids that the player's own data doesn't hold are left out, because Worth looks each
            // one up there by its key.
            SetHeroes.AddRange(crew.CharacterList.Where(Net.dicCharacter.ContainsKey));
            SetWeapons.AddRange(crew.WeaponList.Where(Net.dicWeapon.ContainsKey));
            textProgressVal.Value = $"{crew.FinishPositionList.Count}/{map.GridPositionList.Count}";
            timeLeft.Begin(map.ResetTime);
            // The first hero stands there with the crew's first weapon, or with the hero's own
            // initial weapon if the crew has none.
            if (SetHeroes is [var first, ..]) leader.Show(first, SetWeapons.FirstOrDefault(Tables.GetCharacterTable(first)!.n_INIT_WEAPON1));
        }
        ShowCrew();
    }

    /// <summary>Whoever sets out late in the week should know.</summary>
    private void ShowTime() => floorLeft.Begin(VarnoGameManager.Instance.GetNextWeek());

    private void ShowCrew()
    {
        int[] most = Most(ChoosesWeapons);
        // A place beyond the end of the list gets 0, which the place takes to mean that it is
        // empty.
        for (int i = 0; i < places.Length; i++) places[i].Show(Set.ElementAtOrDefault(i), ChoosesWeapons, most);
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].SceneObject.GetBelow<Text>()!.Value = $"{Texts.GetStr(i == 0 ? "RECORD_HEROES" : "RECORD_WEAPONS")}  {(i == 0 ? SetHeroes : SetWeapons).Count}/{DeepRecordHelper.SET_LIMIT}";
        // The labels have to stand in the order of the enum values from BATTLE on, since the loop
        // finds each kind by adding its index.
        CountingText[] values = [textRecordBattleVal, textRecordExploreVal, textRecordActionVal, textRecordTotalVal];
        for (int i = 0; i < values.Length; i++)
        {
            var kind = CharacterHelper.SortType.BATTLE + i;
            // Heroes and weapons are added together whichever tab is open.
            values[i].Set(SetHeroes.Sum(id => Worth(id, false, kind)) + SetWeapons.Sum(id => Worth(id, true, kind)));
        }
        // One hero and one weapon are enough to set out; empty places only change the question in
        // OnClickBtnStart.
        btnStart.Interactable = SetHeroes.Count > 0 && SetWeapons.Count > 0;
    }

    /// <summary>What a hero or a weapon is worth on the Mosaic.</summary>
    internal static int Worth(int id, bool isWeapon, CharacterHelper.SortType kind) =>
        isWeapon ? DeepRecordHelper.GetWeaponRecordVal(kind, Net.dicWeapon[id]) : DeepRecordHelper.GetCharacterRecordVal(kind, Net.dicCharacter[id]);

    /// <summary>
    /// Everything that may be chosen. Entries without netInfo are left out, and heroes also need
    /// State 1; the list, the automatic choice and the full bars all build on this.
    /// </summary>
    private static IEnumerable<int> All(bool weapons) =>
        weapons ? Net.dicWeapon.Where(w => w.Value.netInfo is not null).Select(w => w.Key) : Net.dicCharacter.Where(c => c.Value.netInfo is { State: 1 }).Select(c => c.Key);

    /// <summary>A full bar is the best that the player has, in each of the three values.</summary>
    private static int[] Most(bool weapons) =>
        [.. Enumerable.Range((int)CharacterHelper.SortType.BATTLE, Kinds).Select(kind => All(weapons).Select(id => Worth(id, weapons, (CharacterHelper.SortType)kind)).DefaultIfEmpty().Max())];

    private void ShowChoices()
    {
        // Equal values are ordered by id, so the list doesn't jump between redraws: ids 3, 9 and 4
        // worth 50, 80 and 80 come out as 4, 9, 3. Choices has to be replaced before Fill, as the
        // rows read it by index.
        Choices = [.. All(ChoosesWeapons).OrderByDescending(id => Worth(id, ChoosesWeapons, Order)).ThenBy(id => id)];
        scrollRectTop.Fill(prefabTop.SceneObject, Choices.Count);
    }

    public void OnTab(int tab)
    {
        // Reads as (tab == 1) == ChoosesWeapons: touching the tab that is already open does
        // nothing.
        if (tab == 1 == ChoosesWeapons) return;
        ChoosesWeapons = tab == 1;
        if (_isEdit) ShowChoices();
        ShowCrew();
    }

    public void OnSort(int kind)
    {
        // Only the list is rebuilt below. The places and sums don't depend on the order, so the
        // crew isn't redrawn.
        if (!_isEdit || Order == CharacterHelper.SortType.BATTLE + kind) return;
        Order = CharacterHelper.SortType.BATTLE + kind;
        DeepRecordHelper.SetLastSortType(Order);
        ShowChoices();
    }

    /// <summary>Takes somebody in, or out again.</summary>
    public void Toggle(int id, bool isWeapon)
    {
        if (!_isEdit) return;
        List<int> set = isWeapon ? SetWeapons : SetHeroes;
        // Remove tells whether the id was in the crew, so one call serves both ways, and taking
        // out works even when the crew is full. If the first hero goes, the next one in the list
        // leads.
        if (!set.Remove(id))
        {
            if (set.Count >= DeepRecordHelper.SET_LIMIT)
            {
                VarnoGameManager.ShowTipDialogByKey("RECORD_FULL");
                return;
            }
            set.Add(id);
        }
        PlayUISE(SystemSE.PICK);
        ShowCrew();
        // Choices is unchanged, so the rows are only drawn again for their arrows instead of the
        // list being filled anew.
        scrollRectTop.Refresh();
    }

    /// <summary>The best ten of both, by the value that the player has chosen.</summary>
    public void OnClickAuto()
    {
        PlayUISE(SystemSE.AGREE);
        bool shown = ChoosesWeapons;
        // The open tab comes last, so ChoosesWeapons and the list end up as the player had them.
        // With the weapons open the loop runs false, then true.
        foreach (bool weapons in new[] { !shown, shown })
        {
            ChoosesWeapons = weapons;
            // Builds Choices for this kind, from which the crew is then taken; Take gives all of
            // them if the player has fewer than the limit.
            ShowChoices();
            Set.Clear();
            Set.AddRange(Choices.Take(DeepRecordHelper.SET_LIMIT));
        }
        ShowCrew();
        scrollRectTop.Refresh();
    }

    /// <summary>A crew stays as it is for the whole week, so the player is asked; with words about the places that are still free.</summary>
    public void OnClickBtnStart()
    {
        // Full means the limit or all that the player has, whichever is less: with 6 usable heroes
        // and a higher limit, 6 are enough. It only picks the words of the question; both lead to
        // the same request.
        bool isFull = SetHeroes.Count >= Math.Min(VarnoConst.RECORD_CHARACTER_MAX, Net.dicCharacter.Count(c => c.Value.netInfo is { State: 1 })) &&
            SetWeapons.Count >= Math.Min(VarnoConst.RECORD_WEAPON_MAX, Net.dicWeapon.Count);
        UI.Open(CommonUI.Id, box => box.SetupQuestion(isFull ? "RECORD_NOTICE" : "RECORD_WARN", InitializeRecordGrid, null));
    }

    /// <summary>
    /// The lists are sent in the order of choosing, which also settles who leads. The reply is
    /// stored in the helper before the floor is opened, because that screen reads crew and map from
    /// there in its Setup.
    /// </summary>
    private void InitializeRecordGrid() => Net.Send(new InitializeRecordGridReq { CharacterList = SetHeroes, WeaponList = SetWeapons }, res =>
    {
        (Mosaic.PlayerInfo, Mosaic.OtherPlayerList, Mosaic.MapInfo, Mosaic.Status) = (res.PlayerInfo, res.OtherPlayerList, res.MapInfo, DeepRecordStatus.View);
        Mosaic.ClearLog();
        Mosaic.UpdateApiRefreshTime();
        // Only the closing depends on this screen still being there; the new state is kept and the
        // floor opens either way.
        if (Exists(this)) OnClickCloseBtn();
        Mosaic.OpenDeepRecordMainUI(false);
    }, refused: res => VarnoGameManager.Instance.ShowErrorMsg(res.Code, true));

    public void OnClickOpenRuleBtn() => Mosaic.OpenRuleUI();

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        // The figure is switched along with the canvas, so it doesn't stay behind when the screen
        // is hidden.
        leader.SetActive(enable);
    }
}

/// <summary>A place in the crew, with the three values of whoever has it.</summary>
public sealed class DeepRecordTeamSetUIUnit : Component
{
    [Bound] private CommonIconBase commonIcon = null!;
    [Bound] private SceneObject canvasIcon = null!;
    [Bound] private Text[] values = [];
    [Bound] private Gauge[] bars = [];

    /// <summary>
    /// Who has this place, kept for OnClickUnit; 0 means nobody.
    /// </summary>
    private int _id;
    private bool _isWeapon;

    /// <param name="most">What fills the bars.</param>
    internal void Show(int id, bool isWeapon, int[] most)
    {
        (_id, _isWeapon, canvasIcon.IsOn) = (id, isWeapon, id != 0);
        // An empty place stops here, since Worth would look up an id that belongs to nobody.
        if (id == 0) return;
        for (int i = 0; i < most.Length; i++)
        {
            // The bar is the share of the player's best: 150 of 200 fills 0.75. A best of 0 gives
            // an empty bar instead of a division by zero, and the cap at 1 holds for a crew member
            // whom All leaves out.
            int worth = DeepRecordTeamSetUI.Worth(id, isWeapon, CharacterHelper.SortType.BATTLE + i);
            (values[i].Value, bars[i].Amount) = (worth.Grouped(), most[i] == 0 ? 0 : Math.Min(1, (float)worth / most[i]));
        }
        DeepRecordUseSetUITopUnit.Draw(commonIcon, id, isWeapon, OnClickUnit);
    }

    /// <summary>
    /// The index from the icon is ignored; the remembered id counts. A click on somebody in the
    /// crew therefore takes them out, and Toggle ignores it outside editing.
    /// </summary>
    private void OnClickUnit(int _) => SceneObject.GetAbove<DeepRecordTeamSetUI>()?.Toggle(_id, _isWeapon);
}

/// <summary>Somebody who could come along, and what that is worth.</summary>
public sealed class DeepRecordUseSetUITopUnit : ScrollIndexCallback
{
    [Bound] private CommonIconBase commonIcon = null!;
    [Bound] private SceneObject imgArrow = null!;
    [Bound] private Text textVal = null!;

    public override void ScrollCellIndex(int idx)
    {
        // A row whose index lies past the end of Choices, as after a change to a shorter list, is
        // left as it is.
        if (SceneObject.GetAbove<DeepRecordTeamSetUI>() is not { } crew || idx >= crew.Choices.Count) return;
        (int id, bool isWeapon) = (crew.Choices[idx], crew.ChoosesWeapons);
        // The id and its kind are captured here, so a click concerns what this row was drawn with
        // and not whatever tab is open by then.
        Draw(commonIcon, id, isWeapon, _ => crew.Toggle(id, isWeapon));
        textVal.Value = $"{DeepRecordTeamSetUI.Worth(id, isWeapon, DeepRecordTeamSetUI.Order)}";
        imgArrow.IsOn = (isWeapon ? crew.SetWeapons : crew.SetHeroes).Contains(id);
    }

    /// <summary>
    /// Shared by the rows and the places of the crew, so both show the same icon and differ only in
    /// what a click does.
    /// </summary>
    internal static void Draw(CommonIconBase icon, int id, bool isWeapon, CallbackIdx clicked)
    {
        if (isWeapon)
        {
            icon.Setup(id, AssetBundleScriptableObject.Instance.m_iconWeapon, Tables.GetWeaponTable(id)?.s_ICON ?? "", clicked);
            icon.SetOtherInfo(Net.dicWeapon[id].netInfo, CommonIconBase.WeaponEquipType.UnEquip);
        }
        else icon.SetupCharacter(Net.dicCharacter[id].netInfo!, 0, clicked);
        icon.EnableIsPlayingBadge(false);
        icon.EnableRedDot(false);
        icon.EnableLevel(false, 0);
    }
}
