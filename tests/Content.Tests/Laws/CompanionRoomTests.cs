namespace Varno.Content.Tests;

/// <summary>Whoever calls a companion is helped wherever he stands.</summary>
[Trait("takes", "15 s")]
public sealed class CompanionRoomTests : PracticeFixture
{
    private const int Calls = 16;

    private static readonly Vector2[] Foe = [new(3, 0)];
    private static readonly Vector2[] HiddenAndFoe = [new(2.4f, 0), new(-3, 0)];

    [Fact]
    public void A_companion_helps_below_a_ceiling_and_a_ledge_and_between_walls()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in HeroIds().Where(HasCompanion))
        {
            Practise(id);
            // As low as a hero can stand.
            SceneObject ceiling = Block(Aside, 2, 12, 1), ledge = Block(Aside, 2.5f, 12, 0.4f), wall = Block(Aside, 3, 0.4f, 6);
            ledge.Layer = Layers.Number("SemiBlock");
            for (int slot = 0; slot < Keys.Length; slot++)
            {
                if (!Steps(Pupil.PlayerSkills[slot].BulletData!).Any(row => row.n_EFFECT == Calls)) continue;
                int free = Try(slot, Foe).All;
                Check("below a ceiling", ceiling);
                Check("below a ledge", ledge);
                Check("with a wall at his back", null);
                Check("while a wall hides somebody nearer", wall, 1.6f, HiddenAndFoe);

                void Check(string where, SceneObject? block, float ahead = 0, Vector2[]? foes = null)
                {
                    if (block is not null) block.Transform.Position += new Vector3(ahead - Aside, 0, 0);
                    int hits = Try(slot, foes ?? Foe, hasWall: block is null).Hits[^1];
                    if (block is not null) block.Transform.Position += new Vector3(Aside - ahead, 0, 0);
                    // Behind that wall is also what the hero himself would hit.
                    if (hits < (foes is null ? free / 2f : Math.Min(free, 1))) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID} hits {free} times, but {hits} {where}");
                }
            }
            GoHome();
        }
        Faults.None(faults);
    }

    [Fact]
    public void A_companion_goes_for_whom_the_player_has_chosen()
    {
        const int ochra = 31, bigBroom = 90, gambo = 94, natron = 112;
        Begin();
        List<string> faults = [];
        foreach (int id in (int[])[ochra, bigBroom, gambo, natron])
        {
            Practise(id);
            int slot = Array.FindIndex(Pupil.PlayerSkills, skill => Steps(skill.BulletData!).Any(row => row.n_EFFECT == Calls));
            int[] hits = Try(slot, [new(2.5f, 0), new(-4, 0)], meanwhile: _ => Pupil.PlayerAutoAimSystem!.SetTarget(Bags[1], isPriority: true)).Hits;
            if (hits[1] <= hits[0]) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME}'s hits the nearest one {hits[0]} times, and the chosen one {hits[1]} times");
            GoHome();
        }
        Faults.None(faults);
    }

    private static bool HasCompanion(int id) =>
        Data.CHARACTER_TABLE_DICT[id] is var hero && new[] { hero.n_SKILL1, hero.n_SKILL2 }.Any(skill => Data.SKILL_TABLE_DICT.TryGetValue(skill, out SKILL_TABLE? row) && Steps(row).Any(step => step.n_EFFECT == Calls));

    /// <summary>A skill with all that hangs on it.</summary>
    private static IEnumerable<SKILL_TABLE> Steps(SKILL_TABLE row)
    {
        HashSet<int> seen = [];
        for (SKILL_TABLE? step = row; step is not null && seen.Add(step.n_ID); step = Data.SKILL_TABLE_DICT.GetValueOrDefault(step.n_LINK_SKILL)) yield return step;
    }
}
