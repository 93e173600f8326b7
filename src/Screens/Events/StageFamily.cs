using Varno.Game.Events;
using System.Globalization;

namespace Varno.Screens.Events;

/// <summary>The stages behind a tab of the event page: the steps of a festival, or one of the day's chores.</summary>
/// <param name="Event">None for the day's chores, which are always there.</param>
/// <param name="Steps">From the easiest to the hardest; never empty.</param>
/// <param name="Challenge">The same once more against the clock, where there is such a stage.</param>
internal sealed record StageFamily(int Main, EVENT_TABLE? Event, List<STAGE_TABLE> Steps, STAGE_TABLE? Challenge)
{
    private const int Normal = 1, Encore = 2;
    /// <summary>The chores: for skills, money, gear, levels and practice.</summary>
    private static readonly int[] Chores = [15001, 15011, 15021, 15031, 15041];

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;

    /// <summary>What its tab shows.</summary>
    public string Icon => Main switch
    {
        15001 => "star",
        15011 => "credits",
        15021 => "armour",
        15031 => "weapon",
        15041 => "aim",
        _ => Tables.GetFestivalIcon(Main),
    };

    public bool IsRush => Event?.n_TYPE == (int)EventType.EVENT_BOSSRUSH;

    /// <summary>Whether a stage can be begun. A festival that has ended stays for a while, so that its rewards can be fetched.</summary>
    public bool IsOn => Event is null || Tables.IsOpeningDate(Event.s_BEGIN_TIME, Event.s_END_TIME, Now);

    private static IEnumerable<EVENT_TABLE> Festivals => ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e =>
        (EventType)e.n_TYPE is EventType.EVENT_BOSSRUSH && e.n_TYPE_X == (int)StageType.BossRush || (EventType)e.n_TYPE is EventType.EVENT_STAGE && e.n_TYPE_X == (int)StageType.Event);

    /// <summary>Seconds until the next festival begins; 0 when none is known.</summary>
    public static long UntilNext => Festivals.Where(e => !TableTexts.IsNone(e.s_BEGIN_TIME)).Select(e => Tables.ServerDateToUTC(e.s_BEGIN_TIME) - Now).Where(left => left > 0).DefaultIfEmpty().Min();

    /// <summary>Everything that there is to play now: festivals first, of which the last to end comes first.</summary>
    public static List<StageFamily> All()
    {
        IEnumerable<EVENT_TABLE> festivals = Festivals.Where(Tables.IsShown);
        return
        [
            .. festivals.OrderBy(e => e.n_TYPE == (int)EventType.EVENT_STAGE).ThenByDescending(End).ThenBy(e => e.n_ID).Select(Of).OfType<StageFamily>(),
            .. Chores.Select(main => Of(main, null, StageType.Activity)).OfType<StageFamily>(),
        ];
    }

    /// <summary>What never ends comes last.</summary>
    private static DateTime End(EVENT_TABLE row) => DateTime.TryParse(row.s_END_TIME, CultureInfo.InvariantCulture, out DateTime end) ? end : DateTime.MinValue;

    private static StageFamily? Of(EVENT_TABLE row) => Of(row.n_TYPE_Y, row, (StageType)row.n_TYPE_X);

    private static StageFamily? Of(int main, EVENT_TABLE? row, StageType type)
    {
        List<STAGE_TABLE> all = [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_MAIN == main && s.n_TYPE == (int)type)];
        List<STAGE_TABLE> steps = type == StageType.BossRush ? [.. all.Where(s => s == Rushes.Room(row!, all))] : type == StageType.Event ? all.FindAll(s => s.n_SUB == Normal) : all;
        return steps.Count == 0 ? null : new(main, row, steps, type == StageType.Event ? all.Find(s => s.n_SUB == Encore) : null);
    }

    /// <summary>What is collected here: the coin of the boxes, or else that of the exchange; 0 for nothing.</summary>
    public int Coin
    {
        get
        {
            if (Event is null) return 0;
            if (Event.n_BOXGACHA != 0) return Data.BOXGACHA_TABLE_DICT.Values.FirstOrDefault(box => box.n_GROUP == Event.n_BOXGACHA)?.n_COIN_ID ?? 0;
            const int Exchange = 3;
            return Data.HOWTOGET_TABLE_DICT.TryGetValue(Event.n_SHOP, out HOWTOGET_TABLE? way) && ExtendDataHelper.Instance.SHOP_TABLE_DICT.Values.FirstOrDefault(s =>
                s.n_MAIN_TYPE == Exchange && s.n_SUB_TYPE == way.n_VALUE_Y && Tables.IsOpeningDate(s.s_BEGIN_TIME, s.s_END_TIME, Now)) is { } good ? good.n_COIN_ID : 0;
        }
    }

    /// <summary>The difficulty that the player has chosen last, from 1.</summary>
    public int Chosen
    {
        get => Math.Clamp(Save.DicEventStageDifficulties.GetValueOrDefault(Main, 1), 1, Steps.Count);
        set => Save.DicEventStageDifficulties[Main] = value;
    }
}
