/*
 * Fixes what JsonHelper writes and what it accepts in return. Record gathers the kinds of member
 * in question: numbers, an enum, lists, maps, a nested object and a getter without a setter. The
 * tests serialize it, read looser forms of it, and feed in damaged texts and an object that
 * contains itself.
 */
namespace Varno.Shared.Tests;

public class JsonTests
{
    private enum Colour : short { Red = 1, Blue = 4 }

    /// <summary>
    /// The initial values matter: a member that is missing from the text must still hold its own
    /// afterwards, such as 7, "kept" or [1].
    /// </summary>
    private sealed class Record
    {
        public int Number = 7;
        public float Part = 0.5f;
        public long Big;
        public string Text = "kept";
        public string? Maybe = "x";
        public Colour Colour = Colour.Blue;
        public List<int> List = [1];
        public Dictionary<int, string> Map = [];
        public HashSet<sbyte> Set = [];
        public Dictionary<Colour, float> Shades = [];
        public Record? Inner { get; set; }
        public int Derived => Number * 2;
    }

    [Fact]
    public void Members_keep_their_names_and_come_back()
    {
        // The outer Maybe stays "x", so the null looked for below can only come from Inner.
        var record = new Record { Map = { [3] = "c" }, Shades = { [Colour.Red] = 0.1f }, Set = [1, -2], Inner = new() { Maybe = null }, Big = long.MaxValue };
        string text = JsonHelper.Serialize(record);
        Assert.Contains("\"Colour\":4", text);
        Assert.Contains("\"Maybe\":null", text);
        Assert.Contains("\"Shades\":{\"1\":0.1}", text);
        Assert.DoesNotContain("Derived", text);
        // Record has no equality by value, so the objects are compared through their texts.
        Assert.Equal(text, JsonHelper.Serialize(JsonHelper.Deserialize<Record>(text)));
    }

    [Fact]
    public void Readers_take_what_peers_write()
    {
        // Mixes what a reader must bear: quoted numbers, enum names as value and as key, an
        // unknown member with nested content, and a trailing comma. Text and List are absent.
        const string Sent = """{"Number":"12","Part":"12.5","Colour":"Red","Shades":{"Blue":"1.5"},"Unknown":[1,{"a":2}],"Map":{"5":"e"},"Maybe":null,}""";
        Record read = JsonHelper.Deserialize<Record>(Sent)!;
        Assert.Equal((12, 12.5f, Colour.Red, "kept", null), (read.Number, read.Part, read.Colour, read.Text, read.Maybe));
        Assert.Equal("e", read.Map[5]);
        Assert.Equal(1.5f, read.Shades[Colour.Blue]);
        Assert.Equal([1], read.List);
    }

    [Fact]
    public void Nothing_gives_nothing_and_damage_is_told()
    {
        Assert.Null(JsonHelper.Deserialize<Record>(""));
        Assert.ThrowsAny<Exception>(() => JsonHelper.Deserialize<Record>("{\"Number\":"));
        // In turn: an unclosed list, a root that is no object, a word for a number, and an unknown
        // enum name as value and as key.
        foreach (string damaged in new[] { "[1,2", "7", """{"Number":"x"}""", """{"Colour":"Green"}""", """{"Shades":{"Green":1}}""" })
        {
            Assert.False(JsonHelper.TryDeserialize(damaged, out Record? none));
            Assert.Null(none);
        }
    }

    [Fact]
    public void A_circle_is_an_error()
    {
        var record = new Record();
        // Without a check for circles the serializer would recurse until the stack overflows,
        // which no test can catch.
        record.Inner = record;
        Assert.ThrowsAny<Exception>(() => JsonHelper.Serialize(record));
    }
}
