using System.Globalization;

namespace Varno.Shared;

/// <summary>The Guild Siege: where its giant stands, a place for each time that he is driven back, and where his guards do.</summary>
public static class Sieges
{
    public static bool IsGiant(STAGE_TABLE stage) => stage.n_SUB == 1;

    public static List<STAGE_TABLE> Giant(EVENT_TABLE siege, IEnumerable<STAGE_TABLE> stages) => Hills.Places(siege, stages).FindAll(IsGiant);
    public static List<STAGE_TABLE> Guards(EVENT_TABLE siege, IEnumerable<STAGE_TABLE> stages) => Hills.Places(siege, stages).FindAll(s => !IsGiant(s));

    /// <summary>Whoever stands at a place.</summary>
    public static MOB_TABLE? Foe(STAGE_TABLE place, IEnumerable<MOB_TABLE> foes) =>
        int.TryParse(place.w_BOSS_INTRO, NumberStyles.Integer, CultureInfo.InvariantCulture, out int group) ? foes.FirstOrDefault(f => f.n_GROUP == group && f.n_DIFFICULTY == place.n_DIFFICULTY) : null;
}
