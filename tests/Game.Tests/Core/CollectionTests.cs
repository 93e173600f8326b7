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

        map.Replace(1, ["d"]);
        Assert.Equal(["d", "b"], map.Values());
        Assert.Empty(map[3]);
        Assert.True(map.ContainKey(3));
        map.Remove(3);
        Assert.False(map.TryGetValue(3, out _));

        var pairs = new MultiKeyDictionary<int, string, int>();
        Assert.False(pairs.ContainsKey(1, "a"));
        pairs[1]["a"] = 7;
        Assert.True(pairs.ContainsKey(1, "a"));
    }

    [Fact]
    public void Looking_up_a_key_allocates_nothing()
    {
        var byKind = new Better.Dictionary<Kind, int> { [Kind.Small] = 1 };
        var byText = new Better.Dictionary<StringKey, int>(4) { ["ab"] = 2 };
        StringKey same = new string("ab"), other = "ba";
        int Sum() => byKind[Kind.Small] + byText[same] + (byText.ContainsKey(other) ? 100 : 0);
        Assert.Equal(3, Sum());

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) Sum();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
