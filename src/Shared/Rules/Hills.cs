using System.Globalization;

namespace Varno.Shared;

/// <summary>The Walking Hill: where it stands after so many steps, and how much everybody together has to take from it there.</summary>
public static class Hills
{
    /// <summary>The stages of its event, in the order of their numbers.</summary>
    public static List<STAGE_TABLE> Places(EVENT_TABLE hill, IEnumerable<STAGE_TABLE> stages) => [.. stages.Where(s => s.n_MAIN == hill.n_TYPE_Y).OrderBy(s => s.n_ID)];

    /// <summary>At its last place the hill stays, however often it gets up again.</summary>
    public static STAGE_TABLE At(IReadOnlyList<STAGE_TABLE> places, int step) => places[Math.Clamp(step, 1, places.Count) - 1];

    /// <summary>What it has in a fight, as many times as it has bars.</summary>
    public static long Health(STAGE_TABLE place, IEnumerable<MOB_TABLE> foes) =>
        int.TryParse(place.w_BOSS_INTRO, NumberStyles.Integer, CultureInfo.InvariantCulture, out int group) &&
        foes.FirstOrDefault(f => f.n_GROUP == group && f.n_DIFFICULTY == place.n_DIFFICULTY) is { } hill ? (long)hill.n_HP * Math.Max(1, hill.n_HP_STEP) : 0;
}
