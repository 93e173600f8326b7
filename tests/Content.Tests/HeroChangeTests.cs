using System.Text.Json;

namespace Varno.Content.Tests;

/// <summary>What a hero learns for his two skills.</summary>
public class HeroChangeTests
{
    [Fact]
    public void Each_of_a_skills_three_changes_alters_something_else()
    {
        TemDataReader tables = BuiltAssets.Tables();
        Dictionary<int, SKILL_TABLE> skills = tables.Rows<SKILL_TABLE>();
        List<string> idle = [];
        foreach (CHARACTER_TABLE hero in tables.Rows<CHARACTER_TABLE>().Values)
            for (int slot = 1; slot <= 2; slot++)
            {
                HashSet<string> done = [];
                for (int change = 1; change <= HeroSkills.Changes; change++)
                {
                    SKILL_TABLE row = skills[HeroSkills.Change(hero, slot, change).Skill];
                    string does = Effect(row);
                    if (does.Length == 0 || !done.Add(does)) idle.Add($"{hero.s_NAME} {row.n_ID}");
                }
            }
        Assert.True(idle.Count == 0, string.Join('\n', idle));

        // Those that change no row act by themselves, and those that set nothing stand for another skill.
        string Effect(SKILL_TABLE row)
        {
            if (skills.Values.FirstOrDefault(row.IsChangeOf) is not { } skill) return $"{row.n_USE_TYPE} {row.n_TRIGGER} {row.n_EFFECT}";
            if (Written(new SKILL_TABLE().ChangedBy(row)) == Written(new())) return $"{skill.n_ID}";
            return Written(skill.ChangedBy(row)) is var changed && changed == Written(skill) ? "" : changed;
        }

        static string Written(SKILL_TABLE row) => JsonSerializer.Serialize(row);
    }
}
