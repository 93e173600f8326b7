using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What each hero's two skills do in half a minute, used as often as they can be.</summary>
public sealed class HeroMeasure : PracticeFixture
{
    private const int Time = 600, Press = 3, Crowd = 5;
    /// <summary>The tick of a use in which somebody strikes him, for whoever waits for that.</summary>
    private const int Blow = 8;
    /// <summary>Whoever does so many times more to a crowd hits several at once.</summary>
    private const float Several = 2.2f;

    private static readonly float[][] Foes = [[1.6f], [1.2f, 1.8f, 2.4f, 3, 3.6f], [6], [5, 5.6f, 6.2f, 6.8f, 7.4f]];

    private sealed record Line(string Hero, SKILL_TABLE Skill, int[] Damage, int Uses, bool Helps)
    {
        public string Kind => (BulletType)Skill.n_TYPE + (Damage[1] > Several * Damage[0] || Damage[3] > Several * Damage[2] ? " many" : "");
    }

    [Fact(Explicit = true)]
    public void Heroes()
    {
        Begin();
        List<Line> lines = [];
        foreach (CHARACTER_TABLE row in Data.CHARACTER_TABLE_DICT.Values.OrderBy(row => row.n_ID).ToArray())
        {
            if (!Measured.IsWanted(row.s_NAME)) continue;
            Practise(row.n_ID, Crowd);
            foreach ((_, int slot) in EachSort(Pupil))
            {
                (int uses, bool helps) = (0, false);
                SKILL_TABLE skill = Pupil.PlayerSkills[slot].BulletData!;
                int[] damage = [.. Foes.Select(ahead => Use(slot, ahead, out uses, ref helps))];
                lines.Add(new(row.s_NAME, skill, damage, uses, helps));
            }
            GoHome();
        }
        int[][] usual = [.. Foes.Select((_, i) => lines.Where(line => line.Damage[i] > 0).Select(line => line.Damage[i]).Order().ToArray())];
        foreach (Line line in lines)
        {
            // Beside others of its kind, or, when it is the only one, beside all.
            IEnumerable<string> cells = line.Damage.Select((damage, i) =>
            {
                int[] kind = [.. lines.Where(other => other.Kind == line.Kind && other.Damage[i] > 0).Select(other => other.Damage[i]).Order()];
                int median = kind.Length > 1 ? kind[kind.Length / 2] : usual[i] is { Length: > 0 } all ? all[all.Length / 2] : 1;
                return damage == 0 ? "-" : FormattableString.Invariant($"{damage} x{damage / (float)median:0.0}");
            });
            Measured.Row("skills", [line.Hero, line.Skill.n_ID, line.Kind, .. cells, line.Uses, FormattableString.Invariant($"{line.Skill.n_RELOAD / 1000f:0.0}"), line.Skill.n_MAGAZINE, line.Helps ? "yes" : ""]);
        }
    }

    /// <summary>The damage of half a minute. After each use he goes back to his place.</summary>
    private int Use(int slot, float[] ahead, out int uses, ref bool helps)
    {
        WeaponStruct skill = Rest(slot, [.. ahead.Select(x => new Vector2(x, 0))]);
        uses = 0;
        bool isDown = false;
        for (int tick = 0, since = -Press, answers = -Time; tick < Time; tick++)
        {
            bool charges = skill.ChargeTimer.IsStarted(), isFull = charges && skill.ChargeLevel >= skill.ChargeTime.Length - 1;
            // A charge goes off when the key comes up, or with the second press.
            if (tick >= since + Press && (isDown ? !charges || isFull : isFull || !charges && Rests(Pupil) && (IsLoaded(Pupil, skill) || skill.Reload_index > 0)))
            {
                if (!isDown && !charges)
                {
                    uses++;
                    Stand(1);
                }
                (isDown, since) = (!isDown, tick);
                Keyboard.Feed(Keys[slot], isDown);
            }
            // Whoever waits for a blow answers at the next press.
            if (tick == since + Blow && Pupil.Control!.GuardCalculate(new()) && !Rests(Pupil)) answers = tick + Press;
            if (tick == answers || tick == answers + Press) Keyboard.Feed(Keys[slot], tick == answers);
            Pupil.Hp = Pupil.MaxHp / 2;
            Ticks(1);
            helps |= Pupil.Hp > Pupil.MaxHp / 2 || Pupil.selfBuffManager.listBuffs.Count > 0;
        }
        Keyboard.Feed(Keys[slot], false);
        return Bags.Sum(bag => bag.Lost.Sum());
    }
}
