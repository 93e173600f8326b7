/*
 * Checks the dates in the event and gacha tables against each other, without playing anything.
 * Dated picks the rows of one type that have a beginning and sorts them by it. One test compares
 * neighbours in that order for overlaps, the other looks for a kiln that covers a feast and offers
 * one of its guests.
 */
namespace Varno.Game.Tests;

/// <summary>What comes each year, with the tables as they stand.</summary>
public class YearTests : StarterContent
{
    /// <summary>The kiln's seasons end in this year.</summary>
    private const int Last = 2037;

    /// <summary>
    /// Rows without a beginning are dropped before the sorting reads their dates.
    /// </summary>
    private static EVENT_TABLE[] Dated(EventType type) =>
        [.. Data.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)type && e.n_RESET_RULE == 0 && !TableTexts.IsNone(e.s_BEGIN_TIME)).OrderBy(e => TableTexts.Date(e.s_BEGIN_TIME))];

    /// <summary>
    /// Zip with Skip(1) pairs neighbours: A, B, C give (A, B) and (B, C). This relies on the order
    /// from Dated. An end that falls on the next beginning is allowed.
    /// </summary>
    [Fact]
    public void One_feast_is_on_at_a_time_and_one_background()
    {
        // The exchanges of feasts share a sheet, for a week longer.
        Assert.DoesNotContain(Dated(EventType.EVENT_STAGE).Zip(Dated(EventType.EVENT_STAGE).Skip(1)), pair => TableTexts.Date(pair.First.s_REMAIN_TIME) > TableTexts.Date(pair.Second.s_BEGIN_TIME));
        Assert.DoesNotContain(Dated(EventType.EVENT_HOMETOP).Zip(Dated(EventType.EVENT_HOMETOP).Skip(1)), pair => TableTexts.Date(pair.First.s_END_TIME) > TableTexts.Date(pair.Second.s_BEGIN_TIME));
    }

    [Fact]
    public void As_long_as_a_feast_lasts_one_of_its_guests_of_honour_is_that_of_the_kiln()
    {
        EVENT_TABLE[] feasts = [.. Dated(EventType.EVENT_STAGE).Where(feast => TableTexts.Date(feast.s_BEGIN_TIME).Year < Last)];
        // Assert.All would pass on an empty list.
        Assert.NotEmpty(feasts);
        Assert.All(feasts, feast => Assert.Contains(Data.GACHALIST_TABLE_DICT.Values, kiln => !TableTexts.IsNone(kiln.s_BEGIN_TIME) &&
            TableTexts.Date(kiln.s_BEGIN_TIME) <= TableTexts.Date(feast.s_BEGIN_TIME) && TableTexts.Date(kiln.s_END_TIME) >= TableTexts.Date(feast.s_END_TIME) &&
            Data.GACHA_TABLE_DICT.Values.Any(prize => prize.n_GROUP == kiln.n_GACHAID_1 && prize is { n_PICKUP: 1, n_REWARD_TYPE: (int)RewardType.Character } && IsGuest(feast, prize.n_REWARD_ID))));
    }

    /// <summary>
    /// A bonus row belongs to a feast if both have the same n_TYPE_Y.
    /// </summary>
    private static bool IsGuest(EVENT_TABLE feast, int hero) =>
        Data.EVENT_TABLE_DICT.Values.Any(e => e is { n_TYPE: (int)EventType.EVENT_BONUS, n_SP_TYPE: (int)SpType.Character } && e.n_TYPE_Y == feast.n_TYPE_Y && e.n_SP_ID == hero);
}
