using System.Globalization;

namespace Varno.Game;

/// <summary>The sheet of a chosen sound; a custom one names its own.</summary>
public enum ZorType { hit, boss, enemy, battle, battle02, weapon, custom }

public enum SoundPlayType { playOnce, Loop, Visible }

/// <summary>A sound that a template chooses, and when it plays.</summary>
public abstract class ChosenSound : Component
{
    private static readonly string[] Sheets = ["HitSE", "BossSE", "EnemySE", "BattleSE", "BattleSE02", "WeaponSE"];

    [TemplateField] public ZorType m_acbType;
    /// <summary>The cue's name or its number, unless the sound is a custom one.</summary>
    [TemplateField] public string m_cue = "";
    /// <summary>A sheet and a cue: the sound, and what ends it.</summary>
    [TemplateField] public string[] m_customSE = [], m_endSE = [];
    [TemplateField] public bool NeedEndSE;
    [TemplateField] public SoundPlayType m_playType;
    /// <summary>Seconds before the first play, and from one to the next.</summary>
    [TemplateField] public float f_firstTime, f_loopTime = 0.5f;

    /// <summary>Sheet and cue by their names; the cue is empty when the sheet has none of that number.</summary>
    protected (string Sheet, string Cue) Chosen
    {
        get
        {
            if (m_acbType == ZorType.custom) return Pair(m_customSE);
            string sheet = Sheets[(int)m_acbType];
            if (!int.TryParse(m_cue, NumberStyles.None, CultureInfo.InvariantCulture, out int number)) return (sheet, m_cue);
            return (sheet, AudioManager.Instance.NameOf(sheet, number));
        }
    }

    protected (string Sheet, string Cue) End => Pair(m_endSE);

    /// <summary>Sounds belong to a battle that is on the screen.</summary>
    protected static bool IsBattleShown => !UIManager.Instance.IsLoading && VarnoSceneManager.Instance.IsBattleScene;

    private static (string, string) Pair(string[] texts) => texts is [var sheet, var cue, ..] ? (sheet, cue) : ("", "");
}
