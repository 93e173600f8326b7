using Varno.Game.Weapons;

namespace Varno.Game;

/// <summary>Calls that many screens share: they notice a new level, and tell the home screen when the hero before it looks different.</summary>
public sealed partial class VarnoGameManager
{
    public void WeaponWield(int weaponId, WeaponWieldType slot, Callback? callback, bool notify = true)
    {
        if (weaponId == 0 && slot == WeaponWieldType.MainWeapon)
        {
            ShowConfirmMsg("WEAPONWIELD_NO_EMPTY");
            return;
        }
        // What the rack lends of a weapon would count beside the weapon itself.
        if (EquipHelper.Instance.GetWeaponBenchSlot(weaponId) != 0)
        {
            ShowConfirmMsg("BACKUP_WEAPON_EQUIP");
            return;
        }
        int before = Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0;
        Net.Send(new WeaponWieldReq { WeaponID = weaponId, WieldPart = (sbyte)slot }, res =>
        {
            if (notify && res.PlayerInfo is { } player && player.MainWeaponID != before) GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_RENDER_WEAPON, player.MainWeaponID);
            callback.CheckTargetToInvoke();
        });
    }

    public void CharacterStandby(int characterId, Callback? callback, bool notify = true) => Net.Send(new CharacterStandbyReq { CharacterId = characterId }, _ =>
    {
        if (notify && Net.playerInfo.netPlayerInfo is { } player)
        {
            VarnoDataManager tables = Data;
            int skin = Net.dicCharacter.GetValueOrDefault(player.StandbyChara)?.netInfo?.Skin ?? 0;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_RENDER_CHARACTER, tables.CHARACTER_TABLE_DICT.GetValueOrDefault(player.StandbyChara),
                tables.WEAPON_TABLE_DICT.GetValueOrDefault(player.MainWeaponID), tables.SKIN_TABLE_DICT.GetValueOrDefault(skin));
        }
        callback.CheckTargetToInvoke();
    });

    public void StageEndReq(StageEndReq req, Action<StageEndRes>? callback) => Net.StageEndReq(req, NoticeLevel(callback));

    /// <summary>Clears a stage without a battle; coppers and experience stand in the list as well.</summary>
    public void StageSweepReq(int stageId, int count, Action<NetRewardsEntity>? callback, Action<bool>? completed = null)
    {
        Action<NetRewardsEntity> notice = NoticeLevel(callback);
        Net.Send(new StageSweepReq { StageID = stageId, SweepCount = count }, res =>
        {
            if (res.RewardEntities is not { } rewards) return;
            foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_MONEY, res.DisplayMoney), (VarnoConst.ITEMID_PLAYER_EXP, res.DisplayExp) })
                if (amount > 0) rewards.RewardList.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = amount });
            notice(rewards);
        }, completed: completed);
    }

    public void ReceiveMissionRewardReq(int missionId, Action<List<NetRewardInfo>>? callback) => ReceiveMissionRewardReq([missionId], callback);
    public void ReceiveMissionRewardReq(List<int> missionIds, Action<List<NetRewardInfo>>? callback, Action? failed = null)
    {
        Action<List<NetRewardInfo>> notice = NoticeLevel(callback);
        Net.Send(new ReceiveMissionRewardReq { MissionIDList = [.. missionIds] }, res =>
        {
            if (res.RewardEntities is { } rewards) notice(rewards.RewardList);
        }, completed: isDone =>
        {
            if (!isDone) failed?.Invoke();
        });
    }

    /// <summary>Remembers a rise of the level until a screen has time to show it.</summary>
    public Action<T> NoticeLevel<T>(Action<T>? callback)
    {
        int before = Player.GetLV();
        return answer =>
        {
            if (Player.GetLV() > before && !IsLvUp) (IsLvUp, LevelBefore) = (true, before);
            callback.CheckTargetToInvoke(answer);
        };
    }

    /// <summary>Adds energy to a list of rewards, as far as there is any.</summary>
    public static void AddAPEPToRewardList(List<NetRewardInfo> rewards, int energy, int festivalEnergy)
    {
        foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_AP, energy), (VarnoConst.ITEMID_EVENTAP, festivalEnergy) })
            if (amount > 0) rewards.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = amount });
    }
}
