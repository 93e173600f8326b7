namespace Varno.Shared;

/// <summary>What festivals, bought services and the guild's fires change of a stage: the energy that it takes, and what it pays. Client and server ask the same.</summary>
public static class StageBonus
{
    private const int Whole = 100;

    /// <summary>Whether a festival, if it is on, means this stage.</summary>
    public static bool Means(EVENT_TABLE festival, STAGE_TABLE stage) =>
        festival.n_TYPE == (int)EventType.EVENT_BONUS && festival.n_TYPE_X == stage.n_TYPE && (festival.n_TYPE_Y == 0 || festival.n_TYPE_Y == stage.n_MAIN);

    /// <summary>Whether a service, while it runs, means this stage.</summary>
    public static bool Means(SERVICE_TABLE service, STAGE_TABLE stage) =>
        service.n_TYPE == (int)ServiceType.StageBonus && service.n_TYPE_1 == stage.n_TYPE && (service.n_TYPE_2 == 0 || service.n_TYPE_2 == stage.n_MAIN);

    /// <summary>What there is more of while an ore burns; its skill says how much, in percent.</summary>
    public static BonusType OfOre(SKILL_TABLE skill) => skill.n_EFFECT != (int)SkillEffect.STAGE_REWARD_BOOST ? BonusType.BONUS_NONE : (int)skill.f_EFFECT_X switch
    {
        1 => BonusType.BONUS_EXP, 2 => BonusType.BONUS_DROPRATE, 3 => BonusType.BONUS_PROF, 4 => BonusType.BONUS_GOLD, _ => BonusType.BONUS_NONE,
    };

    /// <summary>How much more there is of something, in percent. Tables hold the whole, but for energy the change itself: -50 is half.</summary>
    public static int Change(BonusType of, int rate) => of == BonusType.BONUS_APREDUCE ? rate : rate - Whole;

    /// <summary>The energy that one play takes now. Whatever costs some never costs none.</summary>
    public static int Energy(Belongings of, STAGE_TABLE stage)
    {
        int full = StageEntry.FullCost(stage);
        if (full == 0) return 0;
        int change = of.Festivals.Where(e => e is { n_BONUS_TYPE: (int)BonusType.BONUS_APREDUCE, n_SP_TYPE: 0 } && Means(e, stage)).Sum(e => e.n_BONUS_RATE)
            + of.Services.Where(s => s.n_TYPE_3 == (int)BonusType.BONUS_APREDUCE && Means(s, stage)).Sum(s => s.n_TYPE_4);
        return Math.Max(1, (full * Math.Max(0, Whole + change) + Whole - 1) / Whole);
    }
}
