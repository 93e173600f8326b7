using Varno.Game.Heroes;
using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>Pieces that belong together do more: each effect of a set asks for a number of its pieces.</summary>
internal static class Suits
{
    public const int Size = 6;
    /// <summary>The numbers of values in the skills that raise them (f_EFFECT_X).</summary>
    public const int Health = 1, Attack = 2, Defence = 3;

    public static int[] Pieces(SUIT_TABLE suit) => [suit.n_EQUIP_1, suit.n_EQUIP_2, suit.n_EQUIP_3, suit.n_EQUIP_4, suit.n_EQUIP_5, suit.n_EQUIP_6];
    public static (int Needed, int Skill)[] Effects(SUIT_TABLE suit) => [(suit.n_SUIT_1, suit.n_EFFECT_1), (suit.n_SUIT_2, suit.n_EFFECT_2), (suit.n_SUIT_3, suit.n_EFFECT_3)];

    public static SUIT_TABLE? Of(EQUIP_TABLE piece) =>
        piece.n_PARTS is < 1 or > Size ? null : Data.SUIT_TABLE_DICT.Values.FirstOrDefault(suit => Pieces(suit)[piece.n_PARTS - 1] == piece.n_ID);

    public static int Worn(SUIT_TABLE suit) => EquipHelper.Instance.GetDicEquipmentIsEquip().Values.Count(piece => Pieces(suit).Contains(piece.EquipItemID));

    /// <summary>The skills that the worn pieces switch on.</summary>
    public static int[] Active() =>
    [
        .. EquipHelper.Instance.GetDicEquipmentIsEquip().OrderBy(worn => worn.Key)
            .Select(worn => Tables.GetEquip(worn.Value.EquipItemID, out EQUIP_TABLE? row) ? Of(row) : null).OfType<SUIT_TABLE>().GroupBy(suit => suit)
            .SelectMany(worn => Effects(worn.Key).Where(effect => effect.Skill != 0 && worn.Count() >= effect.Needed).Select(effect => effect.Skill)),
    ];

    /// <summary>What the worn sets add to a value in fights: so many percent of it, and so much.</summary>
    /// <param name="value">Its number in the skills that raise it (f_EFFECT_X).</param>
    public static (int Percent, int Flat) Raises(int value)
    {
        SKILL_TABLE[] raising = [.. from skill in Active() where Data.SKILL_TABLE_DICT.TryGetValue(skill, out SKILL_TABLE? row) && row.f_EFFECT_X == value select Data.SKILL_TABLE_DICT[skill]];
        return (Sum(SkillEffect.RATIO_STATUS), Sum(SkillEffect.ADDSTATUS));

        int Sum(SkillEffect effect) => raising.Where(row => (SkillEffect)row.n_EFFECT == effect).Sum(row => (int)row.f_EFFECT_Y);
    }

    /// <summary>A value as it is in fights, with what the worn sets add to it.</summary>
    public static int Raise(int value, int whole)
    {
        (int percent, int flat) = Raises(value);
        return whole * (100 + percent) / 100 + flat;
    }
}

/// <summary>The set of a piece: how much of it is worn, and what that does.</summary>
public sealed class SuitRows : Component
{
    [Bound] private Text m_suitEffectTitle = null!;
    [Bound] private Text[] m_suitEffects = [];

    public void Show(EQUIP_TABLE piece)
    {
        SUIT_TABLE? suit = Suits.Of(piece);
        int worn = suit is null ? 0 : Suits.Worn(suit);
        m_suitEffectTitle.Value = suit is null ? Texts.GetStr("SUIT_NONE") : Texts.GetStr("SUIT_EFFECT", worn, Suits.Size);
        for (int i = 0; i < m_suitEffects.Length; i++)
        {
            (int needed, int skill) = suit is null ? default : Suits.Effects(suit).ElementAtOrDefault(i);
            m_suitEffects[i].Value = Data.SKILL_TABLE_DICT.TryGetValue(skill, out SKILL_TABLE? row) ? $"({needed}) {SkillTexts.Tip(row, 1)}" : "";
            m_suitEffects[i].Color = Theme.Color(worn >= needed ? "mint" : "mist");
        }
    }
}

/// <summary>Everything that the worn sets do.</summary>
public sealed class SuitEffectUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_SuitEffect");

    [Bound] private LoopScroll list = null!;
    [Bound] private SuitEffectCell cell = null!;

    internal int[] Skills { get; private set; } = [];

    public override void Setup()
    {
        Skills = Suits.Active();
        list.Fill(cell.SceneObject, Skills.Length);
    }
}

public sealed class SuitEffectCell : ScrollIndexCallback
{
    [Bound] private SkillButton skill = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<SuitEffectUI>() is { } window) skill.Setup(window.Skills[idx], 1, SkillButton.StatusType.DEFAULT);
    }
}
