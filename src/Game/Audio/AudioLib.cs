namespace Varno.Game;

/// <summary>The sheets that belong to one hero: the voice, the body and the skills.</summary>
public static class AudioLib
{
    public static string GetVoice(CHARACTER_TABLE hero) => "VOICE_" + hero.s_VOICE;
    public static string GetCharaSE(CHARACTER_TABLE hero) => "CharaSE_" + hero.s_SE_CHARA;
    public static string GetSkillSE(CHARACTER_TABLE hero) => "SkillSE_" + hero.s_SE_SKILL;

    /// <summary>Makes the sheet ready; the same holds for the two below.</summary>
    public static void LoadVoice(CHARACTER_TABLE hero, Callback? callback) => AudioManager.Instance.PreloadAtomSource(GetVoice(hero), callback);
}
