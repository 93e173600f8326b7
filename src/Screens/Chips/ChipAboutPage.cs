using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>What a chip does. Here it is put together and set into weapons.</summary>
public sealed class ChipAboutPage : ShowcasePage<ChipInfoUI>
{
    /// <summary>Whatever rests so many milliseconds does so until the next fight.</summary>
    private const int OnceAFight = 600_000;

    [Bound] private ValueBar[] values = [];
    [Bound] private SkillButton skill = null!;
    [Bound] private Text CompatibleWeapon = null!, gives = null!, allGive = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private SceneObject needrootinfo0 = null!;
    [Bound] private Button UnLockBtn = null!, EquipBtn = null!, TakeOutBtn = null!;

    public override void Refresh()
    {
        DISC_TABLE row = Screen.Row;
        WeaponStatus whole = Screen.Status;
        SKILL_TABLE? first = Data.SKILL_TABLE_DICT.GetValueOrDefault(row.n_SKILL_0);
        // A full bar is the best that any chip of this level and with these stars can do.
        WeaponStatus[] all = [.. Data.DISC_TABLE_DICT.Values.Where(other => other.n_ENABLE_FLAG != 0 || other == row).Select(other => AsGrown(other.n_ID))];
        values[0].Show("STATUS_ATTACK", whole.nATK, all.Max(w => w.nATK));
        values[1].Show("STATUS_HEALTH", whole.nHP, all.Max(w => w.nHP));
        values[2].Show("STATUS_DEFENCE", whole.nDEF, all.Max(w => w.nDEF));
        values[3].Show("SORT_ANALYSIS", Screen.Record.Analyse, VarnoConst.DISC_ANALYSE_MAXLV);
        values[4].Show("WEAPON_RANGE", first?.f_DISTANCE ?? 0, VarnoConst.WEAPON_DISTANCE_MAX, $"{first?.f_DISTANCE:0.#}");
        values[5].ShowTime("WEAPON_RELOAD", first?.n_RELOAD ?? 0, VarnoConst.WEAPON_CD_MAX);
        // Most habits neither reach nor rest, and some act once a fight.
        (values[4].SceneObject.IsOn, values[5].SceneObject.IsOn) = (first?.f_DISTANCE > 0, first?.n_RELOAD is > 0 and < OnceAFight);
        (gives.Value, allGive.Value) = (StatusRows.InWords(StatusHelper.Instance.GetChipStatus(Screen.Shown)), StatusRows.InWords(StatusHelper.Instance.GetAllChipStatus()));
        skill.Setup(ChipIcons.SkillOf(row, Screen.Record.Star), 1, SkillButton.StatusType.DEFAULT);
        CompatibleWeapon.Value = Texts.GetStr("CHIP_FITS", string.Join(" · ", EquipHelper.KindNames(row.n_WEAPON_TYPE)));
        TakeOutBtn.SceneObject.IsOn = Screen.IsOwned && Screen.Record is { Exp: > 0 } or { Star: > 0 } or { Analyse: > 0 };
        // Its stars take the same parts, until it has them all.
        int parts = Screen.IsOwned ? PartsForStar() : row.n_UNLOCK_COUNT;
        needrootinfo0.IsOn = row.n_UNLOCK_ID != 0 && parts > 0;
        (UnLockBtn.SceneObject.IsOn, EquipBtn.SceneObject.IsOn) = (!Screen.IsOwned, Screen.IsOwned);
        if (needrootinfo0.IsOn) UnLockBtn.Interactable = cost.Show([(row.n_UNLOCK_ID, parts)]);
    }

    private int PartsForStar() =>
        Data.MATERIAL_TABLE_DICT.GetValueOrDefault(Tables.GetStarTable(StarTableType.BossWafer, Screen.Shown, Screen.Record.Star)?.n_MATERIAL ?? 0) is { } price
            ? Recipes.Materials(price).FirstOrDefault(part => part.Item == Screen.Row.n_UNLOCK_ID).Amount : 0;

    /// <summary>Another chip, as if it had grown like the one on show.</summary>
    private WeaponStatus AsGrown(int chip) =>
        StatusHelper.Instance.GetChipStatusX(new() { netChipInfo = new() { ChipID = chip, Exp = Screen.Record.Exp, Star = Screen.Record.Star } }, refbIsMainSubChip: true);

    public void UnLockChipRequest() => Net.Send(new UnlockChipReq { ChipID = Screen.Shown }, _ => Screen.Joined());
    public void OnTakeOutBtn() => UI.Open(ChipTakeOutUI.Id, window => window.Setup(Screen.Record, Screen.Row), closed: Screen.Refresh);
    public void OnEquipBtn() => UI.Open(ChipWeaponsUI.Id, window => window.Setup(Screen.Row), closed: Screen.Refresh);
}

/// <summary>Raises a chip's level.</summary>
public sealed class ChipLevelPage : ShowcasePage<ChipInfoUI>, IFed
{
    [Bound] private FeedingPanel feeding = null!;

    public int Id => Screen.Shown;
    public int Food => 2;
    public int Exp => Screen.Record.Exp;
    public bool IsOwned => Screen.IsOwned;
    public string TooMuch => "RESTRICT_CHIP_LV";

    public override void Refresh() => feeding.Begin(this);

    public (int Level, int Begin, int Length) LevelAt(int exp)
    {
        Dictionary<int, EXP_TABLE> rows = Data.EXP_TABLE_DICT;
        EXP_TABLE row = Levels.Allowed(rows, Player.GetExp(), Levels.OfChip(rows, exp) ?? rows.Values.Last());
        return (row.n_ID, row.n_TOTAL_DISCEXP - row.n_DISCEXP, row.n_DISCEXP);
    }

    public WeaponStatus StatusWith(int added) => StatusHelper.Instance.GetChipStatusX(Screen.Chip, added, refbIsMainSubChip: true);
    /// <summary>A chip stays below the end of its owner's level.</summary>
    public bool MayAdd(int chosen, int more) => (long)Exp + chosen + more < Player.GetExpTable().n_TOTAL_DISCEXP;

    public void Feed(List<ItemConsumptionInfo> used, Rewards.Improvement brings) =>
        Net.Send(new UpgradeLevelChipReq { ChipID = Screen.Shown, ItemConsumptionList = used }, _ => Screen.Improved(brings));
}
