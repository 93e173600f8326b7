namespace Varno.Shared.Tests;

public class TableTests
{
    private static ITEM_TABLE Item(int id, string name, float x = 0) => new() { n_ID = id, s_NAME = name, f_VALUE_X = x };

    private static byte[] File(string time, (string, string)[] constants, params ITEM_TABLE[] items)
    {
        var writer = new TemDataWriter();
        writer.AddTable(items);
        foreach ((string key, string value) in constants) writer.AddConstant(key, value);
        return writer.Write(time);
    }

    private static Dictionary<int, ITEM_TABLE> Items(TemDataReader reader) => reader.DeserializeTableToClass<int, ITEM_TABLE>("n_ID", "ITEM_TABLE");

    [Fact]
    public void A_written_file_reads_back()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File("today", [("MAX_AP", "120")], Item(5, "Gold Dust", 0.1f), Item(6, "null"), Item(5, "twice")));
        Dictionary<int, ITEM_TABLE> items = Items(reader);
        Assert.Equal(("Gold Dust", 0.1f), (items[5].s_NAME, items[5].f_VALUE_X));
        Assert.Equal((2, 120, 0, "today"), (items.Count, reader["MAX_AP"], reader["OTHER"], reader.createTime));
        Assert.Empty(reader.DeserializeTableToClass<int, SHOP_TABLE>("n_ID", "SHOP_TABLE"));
    }

    [Fact]
    public void Later_files_add_or_replace()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File("1", [("A", "1")], Item(1, "old")));
        reader.ReadStream(File("2", [("A", "2"), ("B", "2")], Item(1, "new"), Item(2, "more")));
        Assert.Equal(["old", "more"], Items(reader).Values.Select(i => i.s_NAME));
        Assert.Equal((1, 2), (reader["A"], reader["B"]));
        reader.ReadStream(File("3", [("A", "3")], Item(1, "forced")), forceReplaceData: true);
        Assert.Equal(["forced"], Items(reader).Values.Select(i => i.s_NAME));
        Assert.Equal(3, reader["A"]);
        reader.ReadStream(File("4", [], Item(9, "dropped")), allowTables: ["SHOP_TABLE"]);
        Assert.Single(Items(reader));
    }

    /// <summary>Client and servers in one program share what a large file says, but not what each of them adds.</summary>
    [Fact]
    public void Readers_of_the_same_file_do_not_meet()
    {
        byte[] shared = File("all", [], [.. Enumerable.Range(1, 20_000).Select(id => Item(id, $"{id * 7919L}"))]);
        TemDataReader one = new(), other = new();
        one.ReadStream(shared);
        Items(one)[1].s_NAME = "changed";
        one.ReadStream(File("more", [], Item(30_000, "mine")));
        other.ReadStream(shared);
        Assert.Equal((20_001, 20_000, "7919"), (Items(one).Count, Items(other).Count, Items(other)[1].s_NAME));
    }

    [Theory]
    [InlineData("102", "103", 103)]
    [InlineData("102", "101", 102)]
    [InlineData("102", "99999999", 102)]
    public void The_version_only_rises(string loaded, string next, int now)
    {
        var reader = new TemDataReader();
        foreach (string version in new[] { loaded, next }) reader.ReadStream(File("", [(TemDataReader.CONST_CONVERT_VERSION_KEY, version)]), forceReplaceData: true);
        Assert.Equal(now, reader[TemDataReader.CONST_CONVERT_VERSION_KEY]);
    }

    [Fact]
    public void A_damaged_file_leaves_the_loaded_tables_alone()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File("good", [("A", "1")], Item(1, "kept")));
        byte[] body = TemDatagram.Decrypt(File("bad", [("A", "2")], Item(1, "x"), Item(2, "y")));
        for (int length = 0; length < body.Length; length += 7)
            Assert.ThrowsAny<Exception>(() => reader.ReadStream(TemDatagram.Encrypt(body.AsSpan(0, length)), forceReplaceData: true));
        var chance = new Random(3);
        for (int i = 0; i < 300; i++)
        {
            byte[] hostile = [.. body];
            BitConverter.TryWriteBytes(hostile.AsSpan(chance.Next(Math.Min(400, body.Length - 4))), chance.Next(2) == 0 ? int.MaxValue : chance.Next());
            try { new TemDataReader().ReadStream(TemDatagram.Encrypt(hostile)); }
            catch (InvalidDataException) { }
        }
        foreach (int length in new[] { 0, 64, 77 }) Assert.Throws<InvalidDataException>(() => reader.ReadStream(new byte[length]));
        Assert.Equal(("kept", 1, "good"), (Items(reader)[1].s_NAME, reader["A"], reader.createTime));
    }

    [Fact]
    public void Another_number_of_columns_is_refused()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File("", [], Item(1, "kept")));
        var writer = new TemDataWriter();
        writer.AddTable("ITEM_TABLE", [("n_ID", ColumnType.Int)], [[2]]);
        byte[] other = writer.Write("");
        Assert.Equal("Table[ITEM_TABLE]'s column doesn't match. New=1 vs Old=18", Assert.Throws<InvalidDataException>(() => reader.ReadStream(other)).Message);
        Assert.Single(Items(reader));
    }

    /// <summary>Files number texts in two ways, and any number that nobody knows is a text as well.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    public void Texts_are_texts_whatever_their_number(int number)
    {
        var reader = new TemDataReader();
        foreach ((int id, ColumnType text) in new[] { (1, ColumnType.Text), (2, (ColumnType)number) })
        {
            var writer = new TemDataWriter();
            writer.AddTable("ITEM_TABLE", [("n_ID", ColumnType.Int), ("s_NAME", text)], [[id, $"{id}"]]);
            reader.ReadStream(writer.Write(""));
        }
        Assert.Equal(["1", "2"], Items(reader).Values.Select(i => i.s_NAME));
    }

    [Fact]
    public void Skills_copy_and_differ()
    {
        var skill = new SKILL_TABLE { n_ID = 56000, f_EFFECT_X = 1.5f, s_MODEL = "p_spark", n_TYPE = 0xDBFF };
        SKILL_TABLE changed = skill.Clone(), other = skill.Clone();
        Assert.Empty(other.MakeDiffDictionary(skill));
        (changed.n_TYPE, changed.s_MODEL, changed.f_EFFECT_X) = (4, "p_other", 0.1f);
        // They come from another player.
        Dictionary<int, object> differences = JsonHelper.Deserialize<Dictionary<int, object>>(JsonHelper.Serialize(changed.MakeDiffDictionary(skill)))!;
        int type = TableColumns<SKILL_TABLE>.Find(nameof(SKILL_TABLE.n_TYPE))!.Index;
        Assert.Equal((3, 16), (differences.Count, type));         // the numbers travel
        other.CombineDiffDictionary(differences);
        Assert.Empty(other.MakeDiffDictionary(changed));
        differences[type] = "4";
        differences[999] = 1;
        skill.CombineDiffDictionary(differences);
        Assert.Empty(skill.MakeDiffDictionary(changed));
    }

    [Fact]
    public void Constants_come_from_the_reader()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File("", [("EQUIP_MAX_SLOT", "200")]));
        VarnoConst.Reader = reader;
        VarnoConst.ConstInit();
        Assert.Equal((200, 0), (VarnoConst.EQUIP_MAX_SLOT, VarnoConst.CARD_MAX_SLOT));
        VarnoConst.Clear();
    }
}
