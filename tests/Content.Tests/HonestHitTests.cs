using System.Globalization;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Each game bounds what a rival's says of its hits. No honest duel comes to that bound.</summary>
[Trait("takes", "35 s")]
public sealed class HonestHitTests : PracticeFixture
{
    /// <summary>Nothing does more in the same time than this weapon with its key held.</summary>
    private const int Quickest = 4;
    /// <summary>Times his attack: a rival's health with little of an attack of his own, and what habits and luck add to all that is measured here.</summary>
    private const float Life = 30, Luck = 1.25f;
    private const int Turn = 24, Longest = 20 * Turn, Second = 20;

    /// <summary>His victim stands before him until it has fallen, and he uses all that he has. News come at once, or those of a whole second together.</summary>
    [Fact]
    public void Whoever_always_strikes_home_is_believed()
    {
        Begin();
        TakeInHand(Quickest);
        List<string> doubted = [];
        float most = 0;
        foreach (int id in HeroIds())
        {
            Practise(id, 1);
            for (int sort = 0; sort <= HeroSkills.Changes; sort++)
            {
                Choose(Pupil, sort);
                Rest(0, [new(1.6f, 0)]);
                Pupil.BeginLife(int.MaxValue / 4);
                (HitLimit atOnce, HitLimit together) = (new(), new());
                float attack = HeroAttack, lost = 0;
                List<(int Damage, int Sum)> late = [];
                for (int tick = 0, known = 0; tick < Longest && lost < Life * attack; tick++)
                {
                    int turn = tick % Turn;
                    Keyboard.Feed("A", turn > 8);
                    Keyboard.Feed(Keys[0], turn < 3);
                    Keyboard.Feed(Keys[1], turn is > 3 and < 7);
                    if (turn % 12 == 0) Stand();
                    Ticks(1);
                    lost = Luck * Bags[0].Lost.Sum();
                    if (lost > known)
                    {
                        late.Add(((int)lost - known, known = (int)lost));
                        Judge(atOnce, late[^1]);
                    }
                    if (tick % Second != Second - 1) continue;
                    most = Math.Max(most, late.Sum(hit => hit.Damage) / attack);
                    foreach ((int, int) hit in late) Judge(together, hit);
                    late.Clear();
                }
                foreach (string key in (string[])["A", .. Keys]) Keyboard.Feed(key, false);

                void Judge(HitLimit limit, (int Damage, int Sum) hit)
                {
                    limit.Delay(new() { nDmg = hit.Damage, nDmgHP = hit.Sum, nEndHP = 1 }, "rival", Pupil, out bool isDoubted);
                    if (isDoubted) doubted.Add(string.Create(CultureInfo.InvariantCulture, $"{Pupil.CharacterID}/{sort}: {hit.Damage / attack:0.0} of {hit.Sum / attack:0.0}, {(limit == atOnce ? "at once" : "together")}"));
                }
            }
            GoHome();
        }
        Assert.True(doubted.Count == 0, $"{most} in a second\n{string.Join('\n', doubted)}");
        Assert.True(most > 1);
    }

    private float HeroAttack => Pupil.Slots.Weapon.weaponStatus!.nATK;
}
