using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A move that hurts nobody wherever he stands is a pause.</summary>
[Trait("takes", "25 s")]
public class BlowTests : DuelFixture
{
    private static readonly string[] Harmless =
    [
        // These only lead to something: a lid goes to its corner, gloves and helpers come, a wind blows, the last bowl bursts, and he is at the other wall.
        "Sisk: Skill3", "Klapp: Skill5", "Lupp: Skill1", "Huff, Draught: SkillWind", "Onni: Skill4", "Poss: Skill2",
        // These go on with what was before: somebody who is held, candles that burn, a place on the wall, a blade that has come near.
        "Klapp: Skill3", "Lumm: Skill2", "Tapp, Four Rolls: WallToFall", "Snid, in the Light: Skill1", "Snid, in the Light: Skill3", "Snid: Skill1", "Snid: Skill3",
        // Where each rush of his goes the host says, who is silent here while a move runs.
        "Trig by the Short Cut: ShortCut",
    ];

    private const int Lingers = 5 * Second;

    private static readonly Place[] Places = [.. from away in (float[])[5, 2, 9, 12, 7] from hero in (float[])[0, -8] from side in (int[])[1, -1] select new Place(side, hero, away)];

    /// <summary>As high as the lower ledges of most rooms: some blows are only for somebody who is up there.</summary>
    private static readonly Vector3 OnLedge = new(0, 2, 0);

    [Fact]
    public void Each_move_of_a_Warden_hits_somebody_who_stands_still_somewhere()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: true))
        {
            string[]? harmless = null;
            foreach (Place place in Places)
            {
                harmless = [.. AllMoves(row, place, harmless, lingers: Lingers).Where(move => Hits(move.Value) == 0).Select(move => move.Key)];
                if (harmless.Length == 0) break;
            }
            if (harmless!.Length > 0) harmless = [.. AllMoves(row, Places[0], harmless, () => Prey.Controller.SetLogicPosition(new(OnLedge)), Lingers).Where(move => Hits(move.Value) == 0).Select(move => move.Key)];
            faults.AddRange(harmless.Where(move => !Harmless.Contains($"{row.s_NAME}: {move}") && Strikes(row, move)).Select(move => $"{row.n_ID} {row.s_NAME}: {move} hits nobody"));
        }
        Faults.None(faults);
    }

    /// <summary>Leaps, calls, what strengthens himself and the like bring nothing that could hurt.</summary>
    private bool Strikes(MOB_TABLE row, string move)
    {
        HashSet<(BulletBase, int)>? before = null;
        bool strikes = false;
        AllMoves(row, Places[0], [move], () =>
        {
            var now = Scenes.FindAll<BulletBase>().Where(shot => !shot.bIsEnd && shot is not CollideBulletHitSelf).Select(shot => (shot, shot.GetBulletData.n_ID)).ToHashSet();
            before ??= now;
            strikes |= !now.IsSubsetOf(before);
        });
        return strikes;
    }
}
