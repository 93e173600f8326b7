namespace Varno.Content.Tests;

/// <summary>Whom Moonstrikes find.</summary>
public sealed class MoonstrikeTests : PracticeFixture
{
    [Theory]
    [InlineData(2, 9)]
    [InlineData(5, 1)]
    public void Its_lights_find_a_foe_near_and_far(int moonstrike, int lights)
    {
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == moonstrike));
        foreach (Vector2 at in (Vector2[])[new(1, 0), new(1.6f, 0), new(3, 0), new(5, 0), new(8, 0), new(4, 5), new(5, 7)]) Assert.Equal((at, lights), (at, Try(Strike, [at]).All));
    }
}
