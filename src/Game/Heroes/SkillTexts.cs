using System.Globalization;

namespace Varno.Game.Heroes;

/// <summary>What skills are called and do, with the numbers of their level.</summary>
public static class SkillTexts
{
    private static Dictionary<string, LOCALIZATION_TABLE> Words => VarnoTextDataManager.Instance.SKILLTEXT_TABLE_DICT;

    public static string Name(SKILL_TABLE skill) => VarnoGameUtility.GetL10nValue(Words, skill.w_NAME);

    public static string Tip(SKILL_TABLE skill, int level) => VarnoGameUtility.GetL10nValue(Words, skill.w_TIP)
        .Replace("{0}", Value(skill, level).ToString("#,0.##", CultureInfo.CurrentCulture), StringComparison.Ordinal);

    /// <summary>The number that a skill's text speaks of.</summary>
    public static float Value(SKILL_TABLE skill, int level) =>
        (SkillEffect)skill.n_EFFECT == SkillEffect.ADDSTATUS ? skill.f_EFFECT_Y + skill.f_EFFECT_Z * level : skill.f_EFFECT_X + skill.f_EFFECT_Y * level;
}
