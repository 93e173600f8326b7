/*
 * Shows a weapon's skill places and lets the player learn, raise or draw a skill. Refresh fills
 * the buttons and then the details of the chosen place; for a learned skill these go on through
 * the level chooser to ShowLevels. OnGo and OnSpecial send the requests, and a drawn skill passes
 * through Draw and Decide, where the player accepts or refuses it. Successful changes end in Done,
 * which clears the preselected levels. The state kept here is the chosen place and that
 * preselection.
 */
using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>A weapon's skills: learned once, then raised up to the weapon's level. The last place holds a skill that is drawn.</summary>
public sealed class WeaponSkillPage : ShowcasePage<WeaponInfoUI>
{
    /// <summary>
    /// Places count from 0, so the ordinary skills take 0 to SkillSlots - 1 and this index is the
    /// one after them.
    /// </summary>
    private const int Drawn = WeaponGrowth.SkillSlots;

    [Bound] private SkillButton[] skillitems = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private SkillButton selected = null!;
    [Bound] private Text lvcondition = null!, textButton = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private AmountChooser levels = null!;
    [Bound] private Button goBtn = null!, specialBtn = null!, poolBtn = null!;

    private int _chosen;
    /// <summary>How many levels are chosen before the player says anything: none any more once some were paid for.</summary>
    private int _first = 1;

    /// <summary>
    /// The server's slots count from 1: place 0 is slot 1. Null means that the skill isn't learned
    /// yet.
    /// </summary>
    private NetWeaponSkillInfo? Record(int index) => Screen.Weapon.netSkillInfos?.FirstOrDefault(s => s.Slot == index + 1);
    private NetWeaponLiRKSkillInfo? Held => Screen.Weapon.netLirkSkillInfo;
    private static bool HasSpecial => Player.GetItemValue(VarnoConst.ARMSSKILL_UNLOCK_ITEM) >= VarnoConst.ARMSSKILL_UNLOCK_ITEMNUMBER;

    public override void Forget() => Begin(0, 1);

    /// <summary>
    /// Sets the state without drawing the page; Choose calls Refresh itself afterwards.
    /// </summary>
    private void Begin(int chosen, int first)
    {
        (_chosen, _first) = (chosen, first);
        levels.Follow(0);
    }

    public override void Refresh()
    {
        for (int i = 0; i < skillitems.Length; i++)
        {
            (int skill, int level, bool isOpen) = Look(i);
            // The drawn place shows when the weapon has a pool, even while no skill is held; an
            // ordinary place needs a skill in the table.
            places[i].IsOn = i == Drawn ? Screen.Row.n_LIRK != 0 : skill != 0;
            skillitems[i].Setup(skill, level, isOpen ? SkillButton.StatusType.UNLOCKED : SkillButton.StatusType.LOCKED, isOpen && i != Drawn ? $"{level}" : "", i, Choose);
            skillitems[i].SetSelected(i == _chosen);
            skillitems[i].EnableRedDot(Screen.IsInHand && EquipHelper.Instance.CanImproveSkill(Screen.Shown, i));
        }
        ShowChosen();
    }

    /// <summary>
    /// A skill that isn't learned is shown at level 1. The drawn one has no levels, so it reports 1
    /// as well, and callers leave that number out.
    /// </summary>
    private (int Skill, int Level, bool IsOpen) Look(int index) => index == Drawn ? (Held?.SkillID ?? 0, 1, Held is not null)
        : (WeaponGrowth.Passive(Screen.Row, index + 1).Skill, Record(index)?.Level ?? 1, Record(index) is not null);

    /// <summary>The star that opens a skill, and the recipe that pays for it.</summary>
    private (int Star, int Price) Condition(int index) => index == Drawn ? (Screen.Row.n_LIRK_UNLOCK, Screen.Row.n_LIRK_MATERIAL)
        : (WeaponGrowth.Passive(Screen.Row, index + 1).Star, WeaponGrowth.Passive(Screen.Row, index + 1).Price);

    public void Choose(int index)
    {
        Begin(index, 1);
        Refresh();
    }

    private void ShowChosen()
    {
        (int skill, int level, bool isOpen) = Look(_chosen);
        selected.Setup(skill, level, SkillButton.StatusType.DEFAULT, isOpen && _chosen != Drawn ? Texts.GetStr("HOME_LEVEL", level) : "");
        // No table row was found for the skill, as when nothing is held yet, so general texts
        // stand in for it.
        if (selected.Row is null) selected.Describe(Texts.GetStr("SKILL_WILD"), Texts.GetStr("SKILL_WILD_TIP"));
        bool isDrawn = _chosen == Drawn;
        (specialBtn.SceneObject.IsOn, poolBtn.SceneObject.IsOn, levels.SceneObject.IsOn) = (isDrawn, isDrawn, isOpen && !isDrawn);
        if (isOpen && !isDrawn)
        {
            // A learned skill returns early, so the button's text, the price and the condition are
            // left to ShowLevels, which the chooser gets as its callback.
            int most = EquipHelper.MostSkillLevels(skill, level, Screen.Level);
            // The larger of the preselection and the present amount, cut to what is possible: 1
            // and 0 with most 5 give 1, 1 and 7 give 5, and most 0 gives 0.
            levels.Setup(0, most, Math.Min(Math.Max(_first, levels.Amount), most), ShowLevels);
            return;
        }
        (int star, int price) = Condition(_chosen);
        bool isWaiting = isDrawn && Held is { PulledSkillID: not 0 };
        textButton.Key = isWaiting ? "SKILL_CHOICE" : isDrawn ? "SKILL_DRAW" : "SKILL_LEARN";
        // The one that waits is paid for.
        cost.SceneObject.IsOn = !isWaiting;
        lvcondition.Value = Screen.Record.Star < star && !isWaiting ? Texts.GetStr("OPENS_AT_STAR", star) : "";
        // The price is shown first because a false condition before it would skip the call and
        // leave the row unfilled. A waiting skill enables the button whatever the rest says.
        goBtn.Interactable = cost.Show(price) && Screen.IsOwned && Screen.Record.Star >= star || isWaiting;
        specialBtn.Interactable = Screen.IsOwned;
    }

    /// <summary>
    /// A skill without a table row gives 0, which ShowLevels treats as already at the top.
    /// </summary>
    private int Top(int index) => Data.SKILL_TABLE_DICT.GetValueOrDefault(Look(index).Skill)?.n_LVMAX ?? 0;

    private void ShowLevels(int more)
    {
        // Needs a learned, ordinary skill; ShowChosen sets up the chooser only for such a one.
        int now = Record(_chosen)!.Level;
        bool isAtTop = now >= Top(_chosen);
        textButton.Key = "SKILL_LEVEL_UP";
        selected.Setup(Look(_chosen).Skill, now + more, SkillButton.StatusType.DEFAULT, more > 0 ? $"{now} → {now + more}" : Texts.GetStr("HOME_LEVEL", now));
        cost.SceneObject.IsOn = !isAtTop;
        // With nothing chosen the price of one level is still shown, so at level 3 both 0 and 1
        // price the step to 4.
        if (SkillLevels.Price(Data.EXP_TABLE_DICT, now, now + Math.Max(1, more), out int points, out int coppers)) cost.Show([(VarnoConst.ITEMID_SKILL_POINT, points)], coppers);
        // The top is checked first, since a higher weapon level wouldn't help there. Otherwise
        // skill level 10 on a level 10 weapon asks for 11.
        lvcondition.Value = isAtTop ? Texts.GetStr("SKILL_AT_TOP") : now >= Screen.Level ? Texts.GetStr("PRACTICE_WANTS_LEVEL", now + 1) : "";
        goBtn.Interactable = more > 0;
    }

    public void OnGo()
    {
        // Asks only when a held skill could be replaced and none is waiting. An empty place draws
        // at once, and a waiting skill goes through Draw to the choice.
        if (_chosen == Drawn && Held is { PulledSkillID: 0 }) Ask("SKILL_DRAW", Price(), special: false);
        else if (_chosen == Drawn) Draw(special: false);
        else if (Record(_chosen) is { } record) Net.Send(new WeaponSkillUpReq { WeaponID = Screen.Shown, SkillSlot = (sbyte)record.Slot, TargetSkillLevel = (sbyte)(record.Level + levels.Amount) }, _ => Done());
        else Net.Send(new WeaponUnlockSkillSlotReq { WeaponID = Screen.Shown, SkillSlot = (sbyte)(_chosen + 1) }, _ => Done());
    }

    private void Ask(string title, string price, bool special) =>
        UI.Open(CommonUI.Urgent, ask => ask.SetupYesNO(Texts.GetStr(title), price, Texts.GetStr("SKILL_DRAW"), Texts.GetStr("COMMON_CANCEL"), () => Draw(special), null));

    private string Price()
    {
        MATERIAL_TABLE price = Data.MATERIAL_TABLE_DICT[Screen.Row.n_LIRK_MATERIAL];
        // Money joins the materials as the last item, and parts with an amount of 0 are dropped.
        return string.Join('\n', Recipes.Materials(price).Append((Item: VarnoConst.ITEMID_MONEY, Amount: price.n_MONEY)).Where(part => part.Amount > 0).Select(part => $"{Tables.GetItemName(part.Item)} ×{part.Amount.Grouped()}"));
    }

    /// <summary>The price stands nowhere on the page, so it is asked for first.</summary>
    public void OnSpecial()
    {
        (int item, int need) = (VarnoConst.ARMSSKILL_UNLOCK_ITEM, VarnoConst.ARMSSKILL_UNLOCK_ITEMNUMBER);
        if (Held is { PulledSkillID: not 0 } waiting) Decide(waiting);
        else if (HasSpecial) Ask("SKILL_DRAW_SPECIAL", $"{Tables.GetItemName(item)} ×{need}\n{Texts.GetStr("SHOP_OWNED", Player.GetItemValue(item).Grouped())}", special: true);
        else ItemDetails.ShowNeeded(item, need);
    }

    public void OnShowRSkillAll() => UI.Open(SkillPoolUI.Id, window => window.Setup([Screen.Row.n_LIRK]));

    /// <summary>One that was drawn and neither taken nor refused comes before another draw.</summary>
    private void Draw(bool special)
    {
        if (Held is { PulledSkillID: not 0 } waiting) Decide(waiting);
        else Net.Send(new PullWeaponLiRKSkillReq { WeaponID = Screen.Shown, UseSpecialItem = (sbyte)(special ? 1 : 0) }, answer =>
        {
            // A drawn skill that still waits needs the player's choice; any other answer counts as
            // finished.
            if (answer.LiRKSkillInfo is { PulledSkillID: not 0 } drawn) Decide(drawn);
            else Done();
        });
    }

    /// <summary>A skill that is held goes only if the player prefers the new one.</summary>
    private void Decide(NetWeaponLiRKSkillInfo drawn) => UI.Open(SkillChoiceUI.Id, window => window.Setup(drawn.SkillID, drawn.PulledSkillID,
        takes => Net.Send(new ConfirmWeaponLiRKSkillReq { WeaponID = drawn.WeaponID, ConfirmUseNewSkill = (sbyte)(takes ? 1 : 0) }, _ =>
        {
            // Refusing changes nothing worth celebrating, so the page is only redrawn.
            if (takes) Done();
            else Screen.Refresh();
        })), closed: Screen.Refresh);

    private void Done()
    {
        // Must precede Improved: a preselection of 0 keeps a redraw from offering another paid
        // level by itself.
        Begin(_chosen, 0);
        Screen.Improved(part: skillitems[_chosen]);
    }
}
