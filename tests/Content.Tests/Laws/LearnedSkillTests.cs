using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What heroes learn for a skill ("pushes foes away", "burns foes", "damage +25%", "ready 20% sooner") counts for whatever it hits with: each of its steps, what hangs on them, and companions.</summary>
[Trait("takes", "20 s")]
public sealed class LearnedSkillTests : HeroLawFixture
{
    private const int BothSkills = 3, Tick = 60;
    private const string Burns = "CHANGE_TIP_HOTTER", Pushes = "CHANGE_TIP_FARTHER", Quicker = "CHANGE_TIP_QUICKER", Stronger = "CHANGE_TIP_STRONGER", OnlyFull = "_FULL";
    /// <summary>Whoever holds the weapon that he likes best hits harder already: a quarter more of the plain damage is a little less for him.</summary>
    private const float AlmostAQuarter = 1.2f;
    private static readonly Vector2[] Near = [new(1.6f, 0), new(4, 0), new(7, 0)];

    /// <summary>By the row of a change: why it isn't seen in the skill that it belongs to.</summary>
    private static readonly Dictionary<int, string> Elsewhere = new()
    {
        [13523] = "only the machine's bang burns, not its gun", [16623] = "only the machine's punch burns, not its gun",
        [12125] = "only the bang out of the drawer hurts, and it comes by chance", [12126] = "so it does here", [18424] = "it is the next wave of the other skill", [18426] = "so it is here",
        [13123] = "it is her spell, and his gun has the key meanwhile", [13124] = "he has to be out first", [13125] = "so he has for this", [13126] = "and for this",
    };

    [Fact]
    public void Each_change_is_seen_at_every_step()
    {
        List<string> faults = [];
        foreach ((CHARACTER_TABLE hero, int slot, SKILL_TABLE skill, string name) in EachSkill())
        {
            SKILL_TABLE[] changes = [.. from change in Enumerable.Range(1, HeroSkills.Changes) select Data.SKILL_TABLE_DICT[HeroSkills.Change(hero, slot + 1, change).Skill]
                into row where row.w_TIP is Burns or Pushes or Quicker or Stronger or Burns + OnlyFull or Pushes + OnlyFull && !Elsewhere.ContainsKey(row.n_ID) select row];
            Done plain = Use(slot, new(Near) { IsWhole = true });
            foreach (SKILL_TABLE change in changes) Pupil.tRefPassiveskill!.AddPassivesSkill(change.n_ID, BothSkills, 1, false);
            Anew();
            Done done = Use(slot, new(Near) { IsWhole = true });
            Tell(Pushes, "push", row => done.Hits.Any(hit => hit.Row == row && hit.Pushes));
            Tell(Burns, "burn", done.Burnt.Contains);
            Tell(Stronger, "get stronger", row => !plain.Rows.Contains(row) || Least(done, row) > AlmostAQuarter * Least(plain, row));
            foreach (SKILL_TABLE full in changes.Where(change => change.w_TIP.EndsWith(OnlyFull, StringComparison.Ordinal)))
            {
                if (!Shows(done, full, full.n_TRIGGER_X) && !Shows(Use(slot, new(Near) { IsWhole = true, Held = [Keys[slot]] }), full, full.n_TRIGGER_X)) faults.Add($"{name}: its full charge, {full.n_TRIGGER_X}, neither pushes nor burns");
                if (Pupil.PlayerSkills[slot] is { ChargeTime.Length: > 3 and var charges } held && held.FastBulletDatas[charges - 1].n_ID is var fullest && !Shows(Use(slot, new(Near) { IsWhole = true, IsFullest = true }), full, fullest)) faults.Add($"{name}: its fullest charge, {fullest}, neither pushes nor burns");
            }
            if (Changes(Quicker) && skill.n_RELOAD > 0 && RestOf(Pupil.PlayerSkills[slot]) is var rest && MathF.Abs(rest - 0.8f * skill.n_RELOAD) > Tick) faults.Add($"{name}: is ready after {rest} ms instead of {0.8f * skill.n_RELOAD}");
            // Rows that rest alike in the table still do.
            if (Changes(Quicker)) faults.AddRange(from row in Pupil.PlayerSkills[slot].FastBulletDatas where row.n_RELOAD == skill.n_RELOAD || row.n_ID == skill.n_ID && row.n_RELOAD != (int)(0.8f * skill.n_RELOAD) select $"{name}: {row.n_ID} rests for {row.n_RELOAD} ms instead of {0.8f * skill.n_RELOAD}");
            foreach (SKILL_TABLE change in changes) Pupil.tRefPassiveskill!.RemovePassiveSkill(change.n_ID);
            Anew();

            void Anew()
            {
                Pupil.SkillKeys.ReInitSkillStruct(slot, skill.n_ID, false);
                Pupil.Control!.SlotsReady();
            }

            // What he has just used is ready so many milliseconds later.
            static long RestOf(WeaponStruct used)
            {
                (used.MagazineRemain, used.Reload_index) = (0, 0);
                used.LastUseTimer.SetTime((long)(0.8f * used.BulletData!.n_RELOAD / 2));
                while (used.MagazineRemain <= 0) Ticks(1);
                return used.LastUseTimer.GetMillisecond();
            }

            static bool Shows(Done done, SKILL_TABLE full, int row) => full.w_TIP == Burns + OnlyFull ? done.Burnt.Contains(row) : done.Hits.Any(hit => hit.Row == row && hit.Pushes);

            static float Least(Done done, int row) => done.Hits.Where(hit => hit.Row == row).Min(hit => hit.Damage);

            bool Changes(string tip) => Array.Exists(changes, change => change.w_TIP == tip);

            void Tell(string tip, string does, Predicate<int> isSeen)
            {
                if (!Changes(tip)) return;
                // A frenzy may let the other skill act meanwhile.
                int[] idle = [.. done.Rows.Where(row => !isSeen(row) && !Array.Exists(Pupil.PlayerSkills[1 - slot].FastBulletDatas, other => other.n_ID == row))];
                if (idle.Length > 0 || !done.HasHit) faults.Add($"{name}: {string.Join(", ", idle)} doesn't {does}");
            }
        }
        Faults.None(faults);
    }
}
