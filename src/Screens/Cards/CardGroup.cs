using System.Globalization;
using Varno.Game.Heroes;
using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>Cards that lie together: on a hero, or in a deck, which belongs to hero 0. A place without a card holds 0.</summary>
internal sealed record CardGroup(int Hero, int[] Places)
{
    public const int Size = 3;

    public static CardGroup OfHero(int hero) => new(hero, Read(place => Net.dicCharacterCardSlotInfo.GetValueOrDefault(hero)?.GetValueOrDefault((sbyte)place)?.CardSeqID));
    public static CardGroup OfDeck(int deck) => new(0, Read(place => Net.dicCardDeployInfo.GetValueOrDefault(deck)?.GetValueOrDefault((sbyte)place)?.CardSeqID));

    /// <summary>A card that is gone leaves its place empty.</summary>
    private static int[] Read(Func<int, int?> find) => [.. Enumerable.Range(1, Size).Select(place => find(place) is { } number && Net.dicCard.ContainsKey(number) ? number : 0)];

    public bool IsEmpty => Array.TrueForAll(Places, held => held == 0);
    public NetCardInfo? this[int place] => Find(Places[place]);
    public WeaponStatus Worth => Enumerable.Range(0, Size).Select(place => WorthOf(this[place])).Aggregate((a, b) => Sum(a.nHP + b.nHP, a.nATK + b.nATK, a.nDEF + b.nDEF));

    /// <summary>The same with another card in a place. A card lies in one place at a time.</summary>
    public CardGroup With(int place, int number) => this with { Places = [.. Places.Select((held, i) => i == place ? number : held == number ? 0 : held)] };

    /// <summary>The same without cards that are gone.</summary>
    public CardGroup Present() => this with { Places = [.. Places.Select(held => Net.dicCard.ContainsKey(held) ? held : 0)] };

    public static WeaponStatus WorthOf(NetCardInfo? card)
    {
        if (card is null) return new();
        WeaponStatus own = ItemStats.Card(Data.CARD_TABLE_DICT[card.CardID], Tables.GetCardExpTable(card.Exp), card.Star);
        return Sum(own.nHP, own.nATK, own.nDEF);
    }

    /// <summary>Whether a skill of one of the cards works here. The others only lend their colours.</summary>
    public bool Wakes(NetCardInfo card, int skill) =>
        CardSkills.Of(Hero, Places.Select((held, i) => new NetCharacterCardSlotInfo { CharacterID = Hero, CharacterCardSlot = (sbyte)(i + 1), CardSeqID = held }),
            number => number == card.CardSeqID ? card : Find(number) is { } other ? new() { CardID = other.CardID, Star = -1 } : null).Contains(skill);

    private static NetCardInfo? Find(int number) => Net.dicCard.GetValueOrDefault(number)?.netCardInfo;
    private static WeaponStatus Sum(int hp, int atk, int def) => new() { nHP = hp, nATK = atk, nDEF = def, nBattlePower = ItemStats.Power(hp, atk, def) };
}

/// <summary>One of a card's two skills, and what wakes it: a hero, or colours that lie together.</summary>
internal readonly record struct CardSkill(int Skill, int Hero, int[] Colors)
{
    public static CardSkill Of(NetCardInfo card, int which)
    {
        CARD_TABLE row = Data.CARD_TABLE_DICT[card.CardID];
        int[] ranks = which == 0
            ? [row.n_SKILL1_RANK0, row.n_SKILL1_RANK1, row.n_SKILL1_RANK2, row.n_SKILL1_RANK3, row.n_SKILL1_RANK4, row.n_SKILL1_RANK5]
            : [row.n_SKILL2_RANK0, row.n_SKILL2_RANK1, row.n_SKILL2_RANK2, row.n_SKILL2_RANK3, row.n_SKILL2_RANK4, row.n_SKILL2_RANK5];
        string colors = which == 0 ? row.s_SKILL1_COMBINATION : row.s_SKILL2_COMBINATION;
        return new(ranks[Math.Clamp((int)card.Star, 0, ranks.Length - 1)], which == 0 ? row.n_SKILL1_CHARAID : row.n_SKILL2_CHARAID,
            colors is "" or "null" ? [] : [.. colors.Split(',').Select(color => int.Parse(color, CultureInfo.InvariantCulture))]);
    }
}

/// <summary>Tells about a card's skill.</summary>
public sealed class CardSkillRow : Component
{
    [Bound] private SkillButton skill = null!;
    [Bound] private Image[] colors = [];

    /// <param name="group">Where the card lies; there the skill works or sleeps.</param>
    internal void Show(NetCardInfo? card, int which, CardGroup? group = null)
    {
        CardSkill own = card is null ? default : CardSkill.Of(card, which);
        SceneObject.IsOn = own.Skill != 0;
        if (own.Skill == 0) return;
        string hero = own.Colors.Length == 0 ? Tables.GetHeroName(own.Hero) : "";
        skill.Setup(own.Skill, 1, group is null ? SkillButton.StatusType.DEFAULT : group.Wakes(card!, own.Skill) ? SkillButton.StatusType.EQUIPPED : SkillButton.StatusType.LOCKED, hero);
        for (int i = 0; i < colors.Length; i++)
        {
            colors[i].Show(i < own.Colors.Length);
            if (i < own.Colors.Length) colors[i].LoadCommon(Tables.GetCardTypeAssetName(own.Colors[i]), Color.White);
        }
    }
}
