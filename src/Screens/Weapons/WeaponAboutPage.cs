using Varno.Game.Heroes;
using Varno.Game.Mosaic;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>What a weapon does. Here it is put together, taken in hand, and taken apart.</summary>
public sealed class WeaponAboutPage : ShowcasePage<WeaponInfoUI>
{
    /// <summary>Until this level the first weapons stay where they are.</summary>
    private const int ChangesAt = 5;
    private static readonly (string Key, CharacterHelper.SortType Kind)[] Deeds =
        [("SORT_BATTLE", CharacterHelper.SortType.BATTLE), ("SORT_EXPLORE", CharacterHelper.SortType.EXPLORE), ("SORT_ACTION", CharacterHelper.SortType.ACTION)];

    [Bound] private SkillButton skill = null!;
    [Bound] private ValueBar[] values = [];
    [Bound] private CostRow cost = null!;
    /// <summary>What the hands hold now.</summary>
    [Bound] private CommonIconBase[] inHand = [];
    [Bound] private Text textHand = null!;
    [Bound] private SceneObject unlockGroup = null!, handGroup = null!;
    [Bound] private Button UnLockBtn = null!, TakeOutBtn = null!, mainBtn = null!, subBtn = null!;

    public override void Refresh()
    {
        WEAPON_TABLE row = Screen.Row;
        SKILL_TABLE shot = Data.SKILL_TABLE_DICT.GetValueOrDefault(row.n_SKILL) ?? new();
        WeaponStatus status = Screen.Status;
        skill.Setup(row.n_SKILL, 1, SkillButton.StatusType.DEFAULT);
        // A full bar is the best that any weapon of this level and with these stars can do.
        WeaponInfo[] all = [.. Data.WEAPON_TABLE_DICT.Values.Where(other => other.n_ENABLE_FLAG != 0 || other == row).Select(AsGrown)];
        WeaponStatus[] worth = [.. all.Select(other => StatusHelper.Instance.GetWeaponStatusX(other))];
        values[0].Show("STATUS_ATTACK", status.nATK, worth.Max(w => w.nATK));
        values[1].Show("STATUS_HEALTH", status.nHP, worth.Max(w => w.nHP));
        values[2].Show("STATUS_CRITICAL", status.nZOR, worth.Max(w => w.nZOR));
        values[3].Show("STATUS_AIM", status.nHIT, worth.Max(w => w.nHIT));
        values[4].ShowTime("WEAPON_PAUSE", shot.n_FIRE_SPEED, VarnoConst.WEAPON_FIRESPEED_MAX);
        values[5].Show("WEAPON_RANGE", shot.f_DISTANCE, VarnoConst.WEAPON_DISTANCE_MAX, $"{shot.f_DISTANCE:0.0}");
        values[6].Show("WEAPON_SHOTS", shot.n_MAGAZINE, all.Max(other => Data.SKILL_TABLE_DICT.GetValueOrDefault(Data.WEAPON_TABLE_DICT[other.netInfo!.WeaponID].n_SKILL)?.n_MAGAZINE ?? 0));
        values[7].Show("WEAPON_SPEED", row.n_SPEED, VarnoConst.WEAPON_MOVE_MAX);
        values[8].ShowTime("WEAPON_RELOAD", shot.n_RELOAD, VarnoConst.WEAPON_CD_MAX);
        values[8].SceneObject.IsOn = shot.n_RELOAD > 0;
        // What helps in the Mosaic stands side by side, so one measure goes for all three.
        int mostDeeds = all.Max(other => Deeds.Max(deed => DeepRecordHelper.GetWeaponRecordVal(deed.Kind, other)));
        foreach ((ValueBar bar, (string key, CharacterHelper.SortType kind)) in values.Skip(9).Zip(Deeds)) bar.Show(key, DeepRecordHelper.GetWeaponRecordVal(kind, Screen.Weapon), mostDeeds);
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        (unlockGroup.IsOn, handGroup.IsOn, TakeOutBtn.SceneObject.IsOn) = (!Screen.IsOwned && row.n_UNLOCK_ID != 0, Screen.IsOwned, Screen.IsOwned && HasGrown(Screen.Weapon));
        bool canChange = Player.GetLV() >= ChangesAt;
        textHand.Value = Texts.GetStr(canChange ? "WEAPON_IN_HAND" : "RESTRICT_PLAYER_RANK", ChangesAt);
        (mainBtn.Interactable, subBtn.Interactable) = (canChange && Screen.Shown != player.MainWeaponID, canChange && Screen.Shown != player.SubWeaponID);
        foreach ((CommonIconBase icon, int held) in inHand.Zip([player.MainWeaponID, player.SubWeaponID]))
        {
            icon.SceneObject.IsOn = held != 0;
            if (held != 0) WeaponIcons.Show(icon, held, clicked: null, marks: false);
        }
        if (unlockGroup.IsOn) UnLockBtn.Interactable = cost.Show([(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]);
    }

    /// <summary>Another weapon, as if it had grown like the one on show.</summary>
    private WeaponInfo AsGrown(WEAPON_TABLE other) => new()
    {
        netInfo = new() { WeaponID = other.n_ID, Exp = Screen.Record.Exp, Star = Screen.Record.Star },
        netExpertInfos = Screen.Weapon.netExpertInfos,
    };

    /// <summary>Whether anything went into it that could be taken out again.</summary>
    private static bool HasGrown(WeaponInfo weapon) =>
        weapon.netInfo is { Exp: > 0 } || weapon.netExpertInfos?.Any(e => e.ExpertLevel > 0) == true || weapon.netSkillInfos?.Any(s => s.Level > 1) == true;

    public void UnlockWeaponGo() => Net.Send(new WeaponUnlockReq { WeaponID = Screen.Shown }, _ => Screen.Joined());

    public void OnEquipMainWeapon() => Wield(WeaponWieldType.MainWeapon);
    public void OnEquipSubWeapon() => Wield(WeaponWieldType.SubWeapon);

    private void Wield(WeaponWieldType hand)
    {
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        if (hand == WeaponWieldType.SubWeapon && player.SubWeaponID == 0 && Screen.Shown == player.MainWeaponID) VarnoGameManager.Instance.ShowConfirmMsg("WEAPONWIELD_NO_EMPTY");
        else VarnoGameManager.Instance.WeaponWield(Screen.Shown, hand, () =>
        {
            if (!Exists(this)) return;
            Screen.Refresh();
            // The other hand's button stands beside this one, and would take the weapon over.
            Screen.LeadToShown();
        });
    }

    public void OnTakeOutBtn() => UI.Open(WeaponTakeOutUI.Id, window => window.Setup(Screen.Weapon, Screen.Row), closed: Screen.Refresh);
}
