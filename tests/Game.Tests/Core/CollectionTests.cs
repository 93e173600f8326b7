namespace Varno.Game.Tests;

public class CollectionTests
{
    private enum Kind : short { Small = 5 }

    [Fact]
    public void A_multimap_keeps_a_list_a_key()
    {
        var map = new MultiMap<int, string>();
        map.Add(1, "a");
        map.Add(2, "b");
        map.Add(1, "c");
        Assert.Equal(["a", "c", "b"], map.Values());
        Assert.Empty(map[3]);
        Assert.True(map.ContainKey(3));
        map.Remove(3);
        Assert.False(map.ContainKey(3));
    }
}
