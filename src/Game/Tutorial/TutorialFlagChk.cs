using Varno.Game.Weapons;

namespace Varno.Game.Tutorial;

/// <summary>Tells the server which lessons the player's progress makes needless: nobody is taught what they have done already.</summary>
public static class TutorialFlagChk
{
    /// <summary>So many levels later, what has opened is no news any more.</summary>
    private const int OldNews = 5;
    private const int Practice = 15851, Chips = 15861;

    /// <summary>What a player has done who knows the lesson that ends with a flag.</summary>
    private static readonly Dictionary<int, Func<bool>> Known = new()
    {
        [10001] = () => Net.dicStage.Count >= 1,
        [10701] = () => Net.dicGacha.Count >= 1,
        [12001] = () => Net.dicStage.Count >= 2,
        [12901] = () => Net.dicWeapon.Values.Any(w => w.netInfo is { Exp: > 0 }),
        [14001] = () => Net.dicStage.Count >= 3,
        [14901] = () => Net.dicWeapon.Values.Count(w => w.netInfo is { Exp: > 0 }) >= 2,
        [15801] = () => Net.researchInfo.listResearchRecord.Count >= 1,
        [15856] = () => Net.dicStage.Keys.Any(id => Data.STAGE_TABLE_DICT.GetValueOrDefault(id)?.n_TYPE == (int)StageType.TeamUp),
        [Practice] = () => Net.dicWeapon.Values.Any(w => w.netExpertInfos?.Any(e => e.ExpertLevel != 0) == true),
    };

    /// <summary>Lessons that are about what the player has at that moment.</summary>
    private static readonly Dictionary<int, Func<bool>> Offered = new()
    {
        [12001] = () => EquipHelper.Instance.CanPolish(Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0),
        [14001] = () => EquipHelper.Instance.CanPolish(Net.playerInfo.netPlayerInfo?.SubWeaponID ?? 0),
        [15831] = CanWear,
    };

    /// <summary>Whether the player can already do what a lesson shows; it waits for that. Practice needs a weapon with a few levels, and nobody is led to chips without having one.</summary>
    public static bool IsReady(int lesson) => lesson switch
    {
        Practice => EquipHelper.Instance.CanPractise(Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0),
        Chips => Net.dicChip.Count > 0 || Data.DISC_TABLE_DICT.Values.Any(chip => chip.n_UNLOCK_COUNT > 0 && Player.GetItemValue(chip.n_UNLOCK_ID) >= chip.n_UNLOCK_COUNT),
        _ => true,
    };

    /// <summary>Whether a lesson would have nothing to show now.</summary>
    public static bool IsIdle(int lesson) => Offered.TryGetValue(lesson, out Func<bool>? isUseful) ? !isUseful()
        : Data.TUTORIAL_TABLE_DICT.GetValueOrDefault(lesson) is { n_PRE: > 0 } row && Player.GetLV() >= row.n_PRE + OldNews;

    /// <summary>Whether there is something to wear where nothing is worn yet.</summary>
    private static bool CanWear()
    {
        Dictionary<EquipPartType, NetEquipmentInfo> worn = EquipHelper.Instance.GetDicEquipmentIsEquip();
        return EquipHelper.Instance.GetListNetEquipmentExceptEquipped().Exists(piece => Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row) && !worn.ContainsKey((EquipPartType)row.n_PARTS));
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
