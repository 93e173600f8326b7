using Varno.Game.Heroes;
using Varno.Game.Mosaic;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>What a weapon does. Here it is put together, taken in hand, and taken apart.</summary>
public sealed class WeaponAboutPage : ShowcasePage<WeaponInfoUI>
{
    [Bound] private SkillButton skill = null!;
    [Bound] private Text[] valueTexts = [];
    [Bound] private Gauge[] values = [];
    [Bound] private CostRow cost = null!;
    [Bound] private SceneObject unlockGroup = null!, handGroup = null!;
    [Bound] private Button UnLockBtn = null!, mainBtn = null!, subBtn = null!;

    public override void Refresh()
    {
        WEAPON_TABLE row = Screen.Row;
        SKILL_TABLE shot = Data.SKILL_TABLE_DICT.GetValueOrDefault(row.n_SKILL) ?? new();
        WeaponStatus status = Screen.Status;
        skill.Setup(row.n_SKILL, 1, SkillButton.StatusType.DEFAULT);
        (string Text, float Part)[] shown =
        [
            Whole(status.nATK, VarnoConst.WEAPON_ATK_MAX), Whole(status.nHP, VarnoConst.WEAPON_HP_MAX), Whole(status.nZOR, VarnoConst.WEAPON_ZOR_MAX),
            Whole(status.nHIT, VarnoConst.WEAPON_HIT_MAX), Whole(shot.n_FIRE_SPEED, VarnoConst.WEAPON_FIRESPEED_MAX),
            ($"{shot.f_DISTANCE:0.0}", shot.f_DISTANCE / Math.Max(1, VarnoConst.WEAPON_DISTANCE_MAX)), Whole(shot.n_MAGAZINE, VarnoConst.WEAPON_MAGAZINE_MAX),
            Whole(row.n_SPEED, VarnoConst.WEAPON_MOVE_MAX), Whole(shot.n_RELOAD, VarnoConst.WEAPON_CD_MAX),
            Deed(CharacterHelper.SortType.BATTLE, VarnoConst.RECORD_BATTLE_MAX), Deed(CharacterHelper.SortType.EXPLORE, VarnoConst.RECORD_EXPLORE_MAX),
            Deed(CharacterHelper.SortType.ACTION, VarnoConst.RECORD_ACTION_MAX),
        ];
        for (int i = 0; i < values.Length && i < shown.Length; i++) (valueTexts[i].Value, values[i].Amount) = (shown[i].Text, Math.Clamp(shown[i].Part, 0, 1));
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        (unlockGroup.IsOn, handGroup.IsOn) = (!Screen.IsOwned && row.n_UNLOCK_ID != 0, Screen.IsOwned);
        (mainBtn.Interactable, subBtn.Interactable) = (Screen.Shown != player.MainWeaponID, Screen.Shown != player.SubWeaponID);
        if (unlockGroup.IsOn) UnLockBtn.Interactable = cost.Show([(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]);

        (string, float) Deed(CharacterHelper.SortType kind, int most) => Whole(DeepRecordHelper.GetWeaponRecordVal(kind, Screen.Weapon), most);
        static (string, float) Whole(int value, int most) => (value.Grouped(), (float)value / Math.Max(1, most));
    }

    public void UnlockWeaponGo() => Net.Send(new WeaponUnlockReq { WeaponID = Screen.Shown }, _ =>
    {
        Screen.Improved();
    });

    public void OnEquipMainWeapon() => Wield(WeaponWieldType.MainWeapon);
    public void OnEquipSubWeapon() => Wield(WeaponWieldType.SubWeapon);

    private void Wield(WeaponWieldType hand)
    {
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        if (Net.dicBenchWeaponInfo.Values.Any(bench => bench.netBenchInfo?.WeaponID == Screen.Shown)) VarnoGameManager.Instance.ShowConfirmMsg("BACKUP_WEAPON_EQUIP");
        else if (hand == WeaponWieldType.SubWeapon && player.SubWeaponID == 0 && Screen.Shown == player.MainWeaponID) VarnoGameManager.Instance.ShowConfirmMsg("WEAPONWIELD_NO_EMPTY");
        else VarnoGameManager.Instance.WeaponWield(Screen.Shown, hand, () =>
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UI_UPDATEMAINSUBWEAPON);
            Screen.Refresh();
        });
    }

    public void OnTakeOutBtn() => UI.Open(WeaponTakeOutUI.Id, window => window.Setup(Screen.Weapon, Screen.Row), closed: Screen.Refresh);
}
