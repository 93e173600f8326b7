using System.Diagnostics;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>x</summary>
[Trait("takes", "long")]
public sealed class SameSkillTests : HeroLawFixture
{
    [Fact]
    public void Keys()
    {
        List<string> faults = [];
        foreach ((CHARACTER_TABLE _, int slot, string name) in EachSkill())
        {
            Vector2[] at2 = [new(1.6f, 0), new(4, 0), new(7, 0)];
            Done plain = Use(slot, new(at2) { Presses = Steps(slot), IsStruck = true }), held = Use(slot, new(at2) { Presses = Steps(slot), IsStruck = true, Held = ["A", "S", "Up"] });
            if (plain.Rows.Except(held.Rows).ToArray() is { Length: > 0 } missing) faults.Add($"{name}: {string.Join(',', missing)} misses with keys held");
            if (held.Hits.Length < plain.Hits.Length * 3 / 4) faults.Add($"{name}: {held.Hits.Length} instead of {plain.Hits.Length} with keys held");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Air()
    {
        List<string> faults = [];
        foreach ((CHARACTER_TABLE _, int slot, string name) in EachSkill())
        {
            foreach (Vector2 at in (Vector2[])[new(2, 0), new(4, 0)])
                if (Use(slot, new(at) { IsBrief = true }).Hits.Length > 0 && Use(slot, new(at) { Jumps = 8, IsBrief = true }) is { Hits.Length: 0 } air) faults.Add($"{name}: misses {at} from the top of a jump, used: {air.IsUsed}");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Below()
    {
        List<string> faults = [];
        foreach ((CHARACTER_TABLE _, int slot, string name) in EachSkill())
        {
            bool aims = ((Vector2[])[new(-3, 0), new(3, 3), new(-3, 3)]).All(at => Use(slot, new(at) { IsBrief = true }).Hits.Length > 0);
            int[] there = Use(slot, new(new Vector2(4, 0)) { Presses = Steps(slot) }).Rows, missing = [.. there.Except(Use(slot, new(new Vector2(4, 0)) { Presses = Steps(slot), IsAbove = true }).Rows)];
            if (missing.Length > 0) faults.Add($"{name}: {string.Join(", ", missing)} misses somebody below a ledge, aims: {aims}");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Learned()
    {
        List<string> faults = [];
        foreach ((CHARACTER_TABLE row, int slot, string name) in EachSkill())
        {
            int skill = slot == 0 ? row.n_SKILL1 : row.n_SKILL2;
            SKILL_TABLE plain = Data.SKILL_TABLE_DICT[skill];
            SKILL_TABLE[] changes = [.. from change in Enumerable.Range(1, HeroSkills.Changes) select Data.SKILL_TABLE_DICT[HeroSkills.Change(row, slot + 1, change).Skill]];
            bool burns = changes.Any(c => c.w_TIP == "CHANGE_TIP_HOTTER"), pushes = changes.Any(c => c.w_TIP == "CHANGE_TIP_FARTHER"), quick = changes.Any(c => c.w_TIP == "CHANGE_TIP_QUICKER");
            if (!burns && !pushes && !quick) continue;
            foreach (SKILL_TABLE change in changes) if (change.n_USE_TYPE == 102) Pupil.tRefPassiveskill!.AddPassivesSkill(change.n_ID, 3, 1, false);
            Pupil.SkillKeys.ReInitSkillStruct(slot, skill, false);
            Pupil.Control!.SlotsReady();
            Vector2[] at2 = [new(1.6f, 0), new(4, 0), new(-2, 0)];
            Done done = Use(slot, new(at2) { Presses = Steps(slot), IsStruck = true });
            if (burns && done.Rows.Except(done.Burnt).ToArray() is { Length: > 0 } cold) faults.Add($"{name}: {string.Join(',', cold)} doesn't burn");
            if (pushes && done.Rows.Except(done.Hits.Where(hit => hit.Pushes).Select(hit => hit.Row)).ToArray() is { Length: > 0 } soft) faults.Add($"{name}: {string.Join(',', soft)} doesn't push");
            if (done.Hits.Length == 0 && (burns || pushes)) faults.Add($"{name}: hits nobody");
            WeaponStruct s = Pupil.PlayerSkills[slot];
            if (quick && s.FastBulletDatas.Where(r => r.n_RELOAD == plain.n_RELOAD || r.n_ID == skill && Math.Abs(r.n_RELOAD - .8f * plain.n_RELOAD) > 1).Select(r => r.n_ID).ToArray() is { Length: > 0 } slow) faults.Add($"{name}: {string.Join(',', slow)} rests {plain.n_RELOAD}");
            foreach (SKILL_TABLE change in changes) Pupil.tRefPassiveskill!.RemovePassiveSkill(change.n_ID);
            Pupil.SkillKeys.ReInitSkillStruct(slot, skill, false);
            Pupil.Control!.SlotsReady();
        }
        Faults.None(faults);
    }
}
