using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What each weapon does in half a minute: with its key held, in short turns, and struck again and again.</summary>
public sealed class WeaponMeasure : PracticeFixture
{
    private const int Hero = 1, Time = 600, Turn = 50, Breath = 20, Tap = 3;
    private const float Near = 1.6f, Far = 5;
    private const string Shoots = "A";

    [Fact(Explicit = true)]
    public void Weapons()
    {
        Begin();
        foreach (WEAPON_TABLE row in Data.WEAPON_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0).OrderBy(row => row.n_ID).ToArray())
        {
            string name = Tables.GetWeaponName(row.n_ID);
            if (!Measured.IsWanted(name)) continue;
            TakeInHand(row.n_ID);
            Practise(Hero, 1);
            float attack = Pupil.Slots.Weapon.weaponStatus!.nATK;
            int Hold(float ahead, Func<int, bool> holds) => (int)MathF.Round(Use(ahead, holds) / attack * 100);
            Measured.Row("weapons", row.n_ID, name, Hold(Near, static _ => true), Hold(Far, static _ => true),
                Hold(Far, static tick => tick % (Turn + Breath) < Turn), Hold(Far, static tick => tick % (2 * Tap) < Tap));
            GoHome();
        }
    }

    private int Use(float ahead, Func<int, bool> holds)
    {
        Rest(0, [new(ahead, 0)]);
        WeaponStruct weapon = Pupil.Slots.Weapon;
        (weapon.MagazineRemain, weapon.ForceLock) = (weapon.BulletData!.n_MAGAZINE, false);
        for (int tick = 0; tick < Time; tick++)
        {
            Keyboard.Feed(Shoots, holds(tick));
            Ticks(1);
        }
        Keyboard.Feed(Shoots, false);
        return Bags.Sum(bag => bag.Lost.Sum());
    }
}
