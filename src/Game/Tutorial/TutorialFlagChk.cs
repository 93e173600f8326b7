using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Weapons;

namespace Varno.Game.Tutorial;

/// <summary>Tells the server which lessons the player's progress makes needless: nobody is taught what they have done already.</summary>
public static class TutorialFlagChk
{
    /// <summary>So many levels later, what has opened is no news any more.</summary>
    private const int OldNews = 7;
    private const int Skill = 15701, Wear = 15711, Lab = 15801, Star = 15811, Events = 15845, Practice = 15851, Coop = 15856, Chip = 15861, Challenges = 15868, Guild = 15871, Moonstrike = 15881, Rack = 15885, Build = 15901, MakeGear = 15911, Hammer = 15921;
    /// <summary>Polish once more.</summary>
    private const int AgainFirst = 14911, AgainSecond = 14931, AgainThird = 14951;
    /// <summary>The word about the story's end, and the stage that ends it.</summary>
    private const int StoryEnd = 14971, LastOfStory = 661;
    /// <summary>The first stages give so many pieces of gear.</summary>
    private const int FirstGear = 3;
    /// <summary>The one whose star is lit.</summary>
    private const int FirstHero = 1;

    /// <summary>What a player has done who knows the lesson that ends with a flag.</summary>
    private static readonly Dictionary<int, Func<bool>> Known = new()
    {
        [10001] = () => Net.dicStage.Count >= 1,
        [10701] = () => Net.dicGacha.ContainsKey(ExtendDataHelper.FirstKiln),
        [12001] = () => Net.dicStage.Count >= 2,
        [12901] = () => Net.dicWeapon.Values.Any(w => w.netInfo is { Exp: > 0 }),
        [14001] = () => Net.dicStage.Count >= 3,
        [14901] = () => Net.dicWeapon.Values.Count(w => w.netInfo is { Exp: > 0 }) >= 2,
        [AgainFirst] = () => Net.dicStage.Count >= 5,
        [AgainSecond] = () => Net.dicStage.Count >= 6,
        [AgainThird] = () => Net.dicStage.Count >= 10,
        [StoryEnd] = () => Net.dicStage.ContainsKey(LastOfStory),
        [Skill] = () => Net.dicCharacter.Values.Any(hero => hero.netSkillDic.Values.Any(skill => skill.Level > 1)),
        [Lab] = () => Net.researchInfo.listResearchRecord.Count >= 1,
        [Star] = () => Net.dicCharacter.Values.Any(hero => hero.netInfo is { Star: > 0 }),
        [Events] = () => HasWon(StageType.Activity, StageType.Event, StageType.BossRush),
        [Coop] = () => HasWon(StageType.TeamUp),
        [Challenges] = () => HasWon(StageType.BossChallenge, StageType.Tower, StageType.TimeAttack),
        [Guild] = () => GuildSystem.Instance.HasGuild,
        [Practice] = () => Net.dicWeapon.Values.Any(w => w.netExpertInfos?.Any(e => e.ExpertLevel != 0) == true),
        [Chip] = () => Net.dicChip.Count > 0,
        [Moonstrike] = () => Net.dicFinalStrike.Values.Any(strike => strike.netFinalStrikeInfo is { Level: > 1 }),
        [Rack] = () => Net.dicBenchWeaponInfo.Count > 0,
        [Build] = () => Data.WEAPON_TABLE_DICT.Values.Any(weapon => weapon.n_UNLOCK_ID == Data.TUTORIAL_TABLE_DICT[Build].n_ITEMID && Net.dicWeapon.ContainsKey(weapon.n_ID)),
        [MakeGear] = () => Net.dicEquip.Count > FirstGear,
        [Hammer] = () => Net.dicEquipEnhance.Values.Any(part => part.netPlayerEquipInfo is { EnhanceLv: > 0 }),
    };

    /// <summary>Lessons that are about what the player has at that moment.</summary>
    private static readonly Dictionary<int, Func<bool>> Offered = new()
    {
        [12001] = () => EquipHelper.Instance.CanPolish(Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0),
        [14001] = () => Net.playerInfo.netPlayerInfo?.SubWeaponID is { } second && EquipHelper.Instance.CanPolish(second) && Net.dicWeapon[second].netInfo is { Exp: 0 },
        [AgainFirst] = CanPolishAny, [AgainSecond] = CanPolishAny, [AgainThird] = CanPolishAny,
        [Wear] = EquipHelper.Instance.CanWearMore,
    };

    private static bool HasWon(params StageType[] kinds) => Net.dicStage.Keys.Any(id => Data.STAGE_TABLE_DICT.GetValueOrDefault(id) is { } stage && kinds.Contains((StageType)stage.n_TYPE));

    private static bool CanPolishAny() => Net.dicWeapon.Keys.Any(static id => EquipHelper.IsInHand(id) && EquipHelper.Instance.CanPolish(id));

    /// <summary>Whether the player can already do what a lesson shows; it waits for that. A star takes more coppers than some have left, practice needs a weapon with a few levels, and only gear that is worn can be hammered.</summary>
    public static bool IsReady(int lesson) => lesson switch
    {
        Star => Tables.GetStarTable(StarTableType.Character, FirstHero, 0) is not { } star || !(Data.MATERIAL_TABLE_DICT.GetValueOrDefault(star.n_MATERIAL)?.n_MONEY > Player.GetCoppers()),
        Practice => EquipHelper.Instance.CanPractise(Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0),
        Hammer => EquipHelper.Instance.GetDicEquipmentIsEquip().Count > 0,
        _ => true,
    };

    /// <summary>Whether a lesson only tells that something has opened. One with a gift, or about what the player has, is more than that.</summary>
    public static bool IsNews(int lesson) => Data.TUTORIAL_TABLE_DICT.GetValueOrDefault(lesson) is { n_PRE: > 0, n_ITEMID: 0 } && !Offered.ContainsKey(lesson);

    /// <summary>Whether a lesson would have nothing to show now: the player has done it, or it is no news any more. One with a gift comes however late.</summary>
    public static bool IsIdle(int lesson)
    {
        if (Offered.TryGetValue(lesson, out Func<bool>? isUseful)) return !isUseful();
        return Data.TUTORIAL_TABLE_DICT.GetValueOrDefault(lesson) is { n_PRE: > 0 } row
            && (Known.TryGetValue(lesson, out Func<bool>? isDone) && isDone() || IsNews(lesson) && Player.GetLV() >= row.n_PRE + OldNews);
    }

    /// <summary>Whether a lesson that has come to its end brought nothing: the player no longer had what it takes.</summary>
    public static bool WasInVain(int lesson) => Data.TUTORIAL_TABLE_DICT.GetValueOrDefault(lesson) is { n_PRE: > 0 } && Known.TryGetValue(lesson, out Func<bool>? isDone) && !isDone();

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
