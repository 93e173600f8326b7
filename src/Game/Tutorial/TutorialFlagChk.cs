using Varno.Game.Weapons;

namespace Varno.Game.Tutorial;

/// <summary>Tells the server which lessons the player's progress makes needless: nobody is taught what they have done already.</summary>
public static class TutorialFlagChk
{
    private const int Saber = 101001, SaberPart = 601001, Food = 2, ForWeapons = 1;

    /// <summary>What a player has done who knows the lesson that ends with a flag.</summary>
    private static readonly Dictionary<int, Func<bool>> Known = new()
    {
        [10001] = () => Net.dicStage.Count >= 1,
        [10701] = () => Net.dicGacha.Count >= 1,
        [12001] = () => Net.dicStage.Count >= 2,
        [12901] = () => Net.dicWeapon.Values.Any(w => w.netInfo is { Exp: > 0 }),
        [14001] = () => Net.dicStage.Count >= 3,
        [14901] = () => Net.dicWeapon.Values.Count(w => w.netInfo is { Exp: > 0 }) >= 2,
        [15001] = () => Net.dicStage.Count >= 4,
        [15601] = () => Net.researchInfo.dicResearch.Count >= 1,
        [15801] = () => Net.researchInfo.listResearchRecord.Count >= 1,
        [15821] = () => Net.dicStage.Keys.Any(id => Data.STAGE_TABLE_DICT.GetValueOrDefault(id)?.n_TYPE == (int)StageType.TeamUp),
        [16301] = () => Net.dicItem.ContainsKey(SaberPart),
        [16800] = () => Net.dicWeapon.ContainsKey(Saber),
        [19001] = () => Net.dicCharacter.Values.Any(c => c.netSkillDic.Values.Any(s => s.Level >= 2)),
        [21001] = () => Net.dicWeapon.Values.Any(w => w.netExpertInfos?.Any(e => e.ExpertLevel != 0) == true),
        [24001] = () => Net.dicCharacter.Values.Any(c => c.netInfo is { Star: > 0 }),
        [27001] = () => Net.dicChip.Count >= 1,
        [110001] = () => Net.dicFinalStrike.Values.Any(f => f.netFinalStrikeInfo is { Level: >= 2 }),
        [130001] = () => Net.dicEquip.Count >= 1,
        [160001] = () => Net.dicEquipEnhance.Values.Any(e => e.netPlayerEquipInfo is { EnhanceLv: > 0 }),
    };

    /// <summary>Lessons that are about what the player has at that moment.</summary>
    private static readonly Dictionary<int, Func<bool>> Offered = new() { [15811] = CanPolish, [15831] = CanWear, [15851] = CanPolish, [15861] = CanPolish, [15871] = CanPolish };

    /// <summary>Whether a lesson would have nothing to show now.</summary>
    public static bool IsIdle(int lesson) => Offered.TryGetValue(lesson, out Func<bool>? isUseful) && !isUseful();

    /// <summary>Whether there is something to wear where nothing is worn yet.</summary>
    private static bool CanWear()
    {
        Dictionary<EquipPartType, NetEquipmentInfo> worn = EquipHelper.Instance.GetDicEquipmentIsEquip();
        return EquipHelper.Instance.GetListNetEquipmentExceptEquipped().Exists(piece => Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row) && !worn.ContainsKey((EquipPartType)row.n_PARTS));
    }

    /// <summary>Whether the polish at hand raises the weapon in either hand by a level.</summary>
    private static bool CanPolish()
    {
        long polish = Data.ITEM_TABLE_DICT.Values.Where(item => item is { n_TYPE: Food, n_TYPE_X: ForWeapons }).Sum(item => (long)item.f_VALUE_X * Player.GetItemValue(item.n_ID));
        return new[] { Net.playerInfo.netPlayerInfo?.MainWeaponID, Net.playerInfo.netPlayerInfo?.SubWeaponID }.Any(id =>
            Net.dicWeapon.GetValueOrDefault(id ?? 0)?.netInfo is { } weapon && WeaponGrowth.Level(Data.EXP_TABLE_DICT, weapon.Exp, Player.GetExp()) is var level &&
            level.n_ID < Player.GetLV() && weapon.Exp + polish >= level.n_TOTAL_WEAPONEXP);
    }

    /// <summary>Calls back once none is owed any more. Nobody is told anything before the login.</summary>
    public static void SetTutorialAllFlag(Callback? callback)
    {
        if (!VarnoGameManager.Instance.IsLogin) return;
        int level = PlayerHelper.Instance.GetLV();
        Tell(new(PlayerHelper.Instance.GetListTutorialBySave().Where(row => level >= row.n_PRE && Known.TryGetValue(row.n_SAVE, out Func<bool>? isDone) && isDone()).Select(row => row.n_SAVE)), callback);
    }

    private static void Tell(Queue<int> flags, Callback? told)
    {
        if (flags.TryDequeue(out int flag)) TutorialUI.Tell(flag, () => Tell(flags, told));
        else told.CheckTargetToInvoke();
    }
}
