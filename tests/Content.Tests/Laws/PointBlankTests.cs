namespace Varno.Content.Tests;

/// <summary>Whoever stands in a small foe hits it with all that he can hold, also while he runs against a wall.</summary>
public sealed class PointBlankTests : PracticeFixture
{
    private const int Vermil = 1, Longest = 70;
    private const float Width = 0.7f, Wall = 0.9f;

    [Fact]
    public void No_foe_is_safe_from_a_weapon_in_the_middle_of_whoever_holds_it()
    {
        List<string> faults = [];
        Begin();
        foreach (WEAPON_TABLE weapon in Data.WEAPON_TABLE_DICT.Values.OrderBy(w => w.n_ID))
        {
            TakeInHand(weapon.n_ID);
            Practise(Vermil, 1);
            SceneObject wall = Block(-Wall, 4, 1, 8);
            foreach ((bool runs, string layer) in ((bool, string)[])[(false, "BlockPlayer"), (true, "BlockPlayer"), (true, "Block")])
                foreach (float height in (float[])[0.6f, 1, 1.4f, 1.8f])
                {
                    wall.Layer = Layers.Number(layer);
                    float[] missed = [.. new[] { -0.4f, -0.2f, 0.05f, 0.2f, 0.4f }.Where(away => !Hits(away, height, runs))];
                    if (missed.Length > 0) faults.Add($"{weapon.n_ID} {weapon.s_MODEL} misses who is {height} high and {string.Join(", ", missed)} from him{(runs ? $" as he runs against {layer}" : "")}");
                }
            GoHome();
        }
        Faults.None(faults);
    }

    private bool Hits(float away, float height, bool runs)
    {
        Rest(0, [new(away, height / 2 - 1)]);
        Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(Width, height);
        if (runs) Keyboard.Feed("Left", true);
        Keyboard.Feed("A", true);
        for (int i = 0; i < Longest && Bags[0].Lost.Count == 0; i++) Ticks(1);
        Keyboard.Feed("A", false);
        Keyboard.Feed("Left", false);
        return Bags[0].Lost.Count > 0;
    }
}
