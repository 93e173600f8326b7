using System.Globalization;

namespace Varno.Engine.Tests;

public class TileTests
{
    [Fact]
    public void Tiles_read_back_as_they_are_written()
    {
        foreach (Tile tile in new[] { new Tile(new(-1.5f, 2), new(1, 0.25f), new(4, 8, 96, 48)), new Tile(new(3, 0), new(1, 1), new(0, 0, 8, 8), -1) })
        {
            Assert.True(Tile.TryParse(tile.ToString(), CultureInfo.InvariantCulture, out Tile back));
            Assert.Equal(tile, back);
        }
        Assert.False(Tile.TryParse("1 2 3", CultureInfo.InvariantCulture, out _));
    }
}
