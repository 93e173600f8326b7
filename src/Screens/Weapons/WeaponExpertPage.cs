using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>Practice: five kinds of it, each step paid with points and coppers, as far as the weapon's level goes.</summary>
public sealed class WeaponExpertPage : ShowcasePage<WeaponInfoUI>
{
    private static readonly string[] Kinds = ["STATUS_ATTACK", "STATUS_HEALTH", "STATUS_CRITICAL", "STATUS_AIM", "STATUS_LUCK"];

    [Bound] private Toggle[] kinds = [];
    [Bound] private Gauge[] bars = [];
    [Bound] private SceneObject[] marks = [];
    [Bound] private PanelUpgradeInfoHelper[] values = [];
    [Bound] private PanelUpgradeInfoHelper power = null!;
    [Bound] private AmountChooser steps = null!;
    [Bound] private PriceTag points = null!, coppers = null!;
    [Bound] private Text textCondition = null!;
    [Bound] private Button goBtn = null!, giveBtn = null!;

    private int _kind;
    /// <summary>How many steps are chosen before the player says anything: none any more once some were paid for.</summary>
    private int _first = 1;

    public override void Forget() => Begin(1);

    private void Begin(int first)
    {
        _first = first;
        steps.Follow(0);
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < kinds.Length; i++)
        {
            int kind = i;
            kinds[i].Changed.Add(on => { if (on) Turn(kind); });
        }
    }

    private void Turn(int kind)
    {
        _kind = kind;
        Begin(1);
        Refresh();
    }

    private int LevelOf(int kind) => Screen.Weapon.netExpertInfos?.FirstOrDefault(e => e.ExpertType == kind + 1)?.ExpertLevel ?? 0;
    private IEnumerable<UPGRADE_TABLE> Ahead => WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, Screen.Row, LevelOf(_kind));

    /// <summary>The steps that points, coppers and the weapon's level allow. The last row of a group leads nowhere.</summary>
    private UPGRADE_TABLE[] Possible()
    {
        long points = (long)Screen.Record.Prof + Player.GetProfPoint(), coppers = Player.GetCoppers();
        UPGRADE_TABLE[] ahead = [.. Ahead];
        return Screen.IsOwned ? [.. ahead.Take(Math.Max(0, ahead.Length - 1)).TakeWhile(step => (points -= step.n_PROF) >= 0 && (coppers -= step.n_MONEY) >= 0 && Screen.Level >= step.n_WEAPON_LV)] : [];
    }

    public override void Refresh()
    {
        if (Screen.Shown == 0) return;
        int most = Possible().Length;
        steps.Setup(0, most, Math.Min(Math.Max(_first, steps.Amount), most), Show);
    }

    private void Show(int count)
    {
        UPGRADE_TABLE[] ahead = [.. Ahead], chosen = [.. ahead.Take(Math.Max(1, count))];
        bool atTop = ahead.Length <= 1;
        var more = new int[Kinds.Length];
        more[_kind] = count;
        WeaponStatus now = Screen.Status, then = StatusHelper.Instance.GetWeaponStatusX(Screen.Weapon, AddProfs: more);
        int top = Math.Max(1, WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, Screen.Row, 0).LastOrDefault()?.n_LV ?? 1);
        for (int i = 0; i < kinds.Length; i++)
        {
            bars[i].Amount = (float)LevelOf(i) / top;
            marks[i].IsOn = Screen.IsInHand && EquipHelper.Instance.CanPractise(Screen.Shown, i + 1);
            Change(values[i], $"{LevelOf(i)}/{top}", Worth(now, i), Worth(then, i));
        }
        Change(power, Texts.GetStr("GUIDE_POWER"), now.nBattlePower, then.nBattlePower);
        int needed = atTop ? 0 : chosen.Sum(step => step.n_PROF);
        string held = ((long)Screen.Record.Prof + Player.GetProfPoint()).Grouped();
        points.Show(VarnoConst.ITEMID_SHARE_PROF, needed - (long)Screen.Record.Prof, atTop ? held : $"{held}/{needed.Grouped()}");
        coppers.Show(VarnoConst.ITEMID_MONEY, atTop ? 0 : chosen.Sum(step => step.n_MONEY));
        // What keeps the player from choosing one more.
        int wanted = ahead.SkipLast(1).ElementAtOrDefault(count)?.n_WEAPON_LV ?? 0;
        textCondition.Value = atTop ? Texts.GetStr("SKILL_AT_TOP") : wanted > Screen.Level ? Texts.GetStr("PRACTICE_WANTS_LEVEL", wanted) : "";
        (goBtn.Interactable, giveBtn.Interactable) = (count > 0, Player.GetProfPoint() > 0);

        static void Change(PanelUpgradeInfoHelper row, string name, int before, int after)
        {
            if (before == after) row.Setup(name, before);
            else row.Setup(name, before, after);
        }
    }

    private static int Worth(WeaponStatus status, int kind) => kind switch { 0 => status.nATK, 1 => status.nHP, 2 => status.nZOR, 3 => status.nHIT, _ => status.nLuck };

    /// <summary>Points that the weapon lacks come out of the common pot first, if the player agrees.</summary>
    public void OnUpgradeTypeGo()
    {
        UPGRADE_TABLE[] chosen = [.. Ahead.Take(steps.Amount)];
        if (chosen.Length == 0) return;
        int missing = chosen.Sum(step => step.n_PROF) - Screen.Record.Prof;
        if (missing <= 0) Practise();
        else UI.Open(CommonUI.Urgent, ask => ask.SetupYesNO(Texts.GetStr("PRACTICE_FILL_TITLE"), Texts.GetStr("PRACTICE_FILL", missing.Grouped()), Texts.GetStr("PRACTICE_FILL_YES"),
            Texts.GetStr("COMMON_CANCEL"), () => Net.Send(new WeaponExpertTransferReq { WeaponID = Screen.Shown, TransferAmount = missing }, _ => Practise()), null));

        void Practise() => Net.Send(new WeaponExpertUpReq { WeaponID = Screen.Shown, ExpertType = (sbyte)(_kind + 1), UpgradeIDList = [.. chosen.Select(step => step.n_ID)] }, _ =>
        {
            Begin(0);
            Screen.Improved(part: kinds[_kind]);
        });
    }

    /// <summary>Gives the weapon points for later.</summary>
    public void ShowProfChangeRoot() => UI.Open(AmountUI.Id, window => window.Setup("PRACTICE_GIVE", 0, Player.GetProfPoint(),
        amount => Net.Send(new WeaponExpertTransferReq { WeaponID = Screen.Shown, TransferAmount = amount }, _ => Screen.Refresh()),
        amount => Texts.GetStr("PRACTICE_GIVEN", (Screen.Record.Prof + amount).Grouped(), (Player.GetProfPoint() - amount).Grouped())));
}
