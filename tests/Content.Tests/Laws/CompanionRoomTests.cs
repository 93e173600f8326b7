namespace Varno.Content.Tests;

/// <summary>Whoever calls a companion is helped wherever he stands.</summary>
[Trait("takes", "long")]
public sealed class CompanionRoomTests : PracticeFixture
{
    private const int Calls = 16;

    private static readonly Vector2[] Foe = [new(3, 0)];

    [Fact]
    public void A_companion_helps_below_a_ceiling_and_a_ledge_and_before_a_wall()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys.Order().Where(HasCompanion))
        {
            Practise(id);
            SceneObject ceiling = Block(Aside, 2.5f, 12, 1), ledge = Block(Aside, 2.5f, 12, 0.4f);
            ledge.Layer = Layers.Number("SemiBlock");
            for (int slot = 0; slot < Keys.Length; slot++)
            {
                if (!Steps(Pupil.PlayerSkills[slot].BulletData!).Any(row => row.n_EFFECT == Calls)) continue;
                int free = Try(slot, Foe).All;
                Check("below a ceiling", ceiling);
                Check("below a ledge", ledge);
                Check("with a wall at his back", null);

                void Check(string where, SceneObject? above)
                {
                    if (above is not null) above.Transform.Position -= new Vector3(Aside, 0, 0);
                    int hits = Try(slot, Foe, hasWall: above is null).All;
                    if (above is not null) above.Transform.Position += new Vector3(Aside, 0, 0);
                    if (hits < free / 2f) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID} hits {free} times, but {hits} {where}");
                }
            }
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
