using System.Globalization;

namespace Varno.Game.Weapons;

/// <summary>What the cards that a hero carries grant him: a skill for the hero that a card names, or one for the colours that lie together.</summary>
public static class CardSkills
{
    private const int Places = 3, Colors = 6;

    /// <summary>The granted skills, place by place.</summary>
    public static List<int> Of(int hero, IEnumerable<NetCharacterCardSlotInfo> slots, Func<int, NetCardInfo?> find)
    {
        var held = new (CARD_TABLE Row, int Star)?[Places];
        Span<int> colors = stackalloc int[Colors];
        foreach (NetCharacterCardSlotInfo slot in slots)
        {
            if (slot.CharacterID != hero || slot.CharacterCardSlot is < 1 or > Places || find(slot.CardSeqID) is not { } card) continue;
            if (!VarnoDataManager.Instance.CARD_TABLE_DICT.TryGetValue(card.CardID, out CARD_TABLE? row)) continue;
            colors[IndexOf(row.n_TYPE)]++;
            held[slot.CharacterCardSlot - 1] = (row, card.Star);
        }
        List<int> granted = [];
        foreach ((CARD_TABLE Row, int Star)? place in held)
        {
            if (place is not ({ } row, var star)) continue;
            if (Covers(row.s_SKILL1_COMBINATION, colors) ?? row.n_SKILL1_CHARAID == hero) Grant(star, row.n_SKILL1_RANK0, row.n_SKILL1_RANK1, row.n_SKILL1_RANK2, row.n_SKILL1_RANK3, row.n_SKILL1_RANK4, row.n_SKILL1_RANK5);
            if (Covers(row.s_SKILL2_COMBINATION, colors) ?? row.n_SKILL2_CHARAID == hero) Grant(star, row.n_SKILL2_RANK0, row.n_SKILL2_RANK1, row.n_SKILL2_RANK2, row.n_SKILL2_RANK3, row.n_SKILL2_RANK4, row.n_SKILL2_RANK5);
        }
        return granted;

        void Grant(int star, params ReadOnlySpan<int> ranks)
        {
            if ((uint)star < (uint)ranks.Length) granted.Add(ranks[star]);
        }
    }

    /// <summary>A colour is one bit.</summary>
    private static int IndexOf(int color) => color > 0 ? Math.Min(BitOperations.Log2((uint)color), Colors - 1) : 0;

    /// <summary>Whether all colours of a list are there, each as often as it stands in it; null without a list.</summary>
    private static bool? Covers(string list, ReadOnlySpan<int> colors)
    {
        if (list is "" or "null") return null;
        Span<int> left = stackalloc int[Colors];
        colors.CopyTo(left);
        foreach (string part in list.Split(','))
            if (!int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int color) || --left[IndexOf(color)] < 0) return false;
        return true;
    }
}
