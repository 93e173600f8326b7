namespace Varno.Content.Tests;

/// <summary>Weapons of the same kind differ in how their shots fly, and their pages tell how.</summary>
[Trait("takes", "10 s")]
public sealed class WeaponPromiseTests : PracticeFixture
{
    private const int Vermil = 1, Stroke = 3, Strokes = 50, Flight = 140, Burns = 3, Dazed = 6;

    private readonly Dictionary<int, Func<bool>> _promises;

    public WeaponPromiseTests() => _promises = new()
    {
        // Saucers come back.
        [13] = () => Hits(4) is [2],
        // The last stroke of the Waffle Iron dazes.
        [14] = () => Hits(1.5f) is [> 0] && !Has(Dazed) && Use(Strokes, new Vector2(1.5f, 0)) is [> 0] && Has(Dazed),
        // Some cream floats farther than the rest.
        [15] = () => Hits(3) is [2] && Hits(7) is [1],
        // Cheese gets far, and draws people near.
        [16] = () => Hits(4, 8) is [1, 1] && Bags[0].Pushes is [< -1] && Bags[1].Pushes is [< -1],
        // Both pistols throw a lump that rises and one that falls.
        [17] = () => Hits(5) is [4],
        // From afar muffins burst wide enough for two.
        [18] = () => Hits(1.5f, 2.3f) is [3, 0] && Hits(8, 8.8f) is [3, 3],
        // The spinner wets all around.
        [19] = () => Hits(4, -4) is [1, 1],
        // One cookie is enough for four.
        [20] = () => Use(Stroke, new(3, 0), new(3, 2.5f), new(-3, 0), new(-3, 2.5f)) is [> 0, > 0, > 0, > 0],
        // Two threads from each pistol.
        [21] = () => Hits(5) is [4],
        [22] = () => Hits(5) is [3] && Has(Burns),
        // Gumballs come back from walls.
        [23] = () =>
        {
            // He would turn to whom he aims at.
            Bags[0].AllowAutoAim = false;
            bool isOpen = Hits(-3) is [0];
            Block(5, 4, 1, 8);
            return isOpen && Hits(-3) is [> 0];
        },
        // The pig stops for nobody, and throws coins.
        [24] = () => Hits(3, 6) is [> 1, > 1],
    };

    [Fact]
    public void Weapons_do_what_their_pages_say()
    {
        List<string> faults = [];
        Begin();
        foreach ((int weapon, Func<bool> holds) in _promises)
        {
            TakeInHand(weapon);
            Practise(Vermil);
            if (!holds()) faults.Add($"{weapon} {Tables.GetWeaponName(weapon)}: {string.Join(", ", Bags.Select(bag => bag.Lost.Count))} hits");
            GoHome();
        }
        Faults.None(faults);
    }

    private int[] Hits(params float[] ahead) => Use(Stroke, [.. ahead.Select(x => new Vector2(x, 0))]);

    /// <summary>On each sandbag that hangs there, by a key that is held for so long.</summary>
    private int[] Use(int held, params Vector2[] foes)
    {
        Rest(0, foes);
        for (int tick = 0; tick < Flight; tick++)
        {
            Keyboard.Feed("A", tick < held);
            Ticks(1);
        }
        return [.. Bags.Take(foes.Length).Select(bag => bag.Lost.Count)];
    }

    private bool Has(int condition) => Bags[0].selfBuffManager.CheckHasEffectByCONDITIONID(condition, 0);
}
