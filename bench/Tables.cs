using System.Text;

namespace Varno.Bench;

/// <summary>Reads a table of 50,000 rows into records, beside a reader written by hand for the same bytes.</summary>
internal sealed class Tables : Benchmark
{
    private const int Rows = 50_000;

    public override void Run()
    {
        var writer = new TemDataWriter();
        writer.AddTable(Enumerable.Range(1, Rows).Select(id => new ITEM_TABLE
        {
            n_ID = id, s_NAME = $"item {id}", s_ICON = "icon", f_VALUE_X = id / 3f, s_HOWTOGET = "null", s_START_VERSION = "null", s_END_VERSION = "null",
            w_NAME = $"ITEM_NAME_{id}", w_TIP = "null",
        }));
        byte[] file = writer.Write("now");
        Dictionary<int, ITEM_TABLE> read = [], byHand = [];
        Compare("50,000 rows read from their file", () =>
        {
            var reader = new TemDataReader();
            reader.ReadStream(file);
            read = reader.DeserializeTableToClass<int, ITEM_TABLE>("n_ID", "ITEM_TABLE");
        }, () => byHand = ReadItems(file), 60, 30, cleanHeap: true);
        if (!read.Values.Select(i => i.w_NAME).SequenceEqual(byHand.Values.Select(i => i.w_NAME))) throw new InvalidOperationException("the two readers differ");
    }

    private static Dictionary<int, ITEM_TABLE> ReadItems(byte[] file)
    {
        using var r = new BinaryReader(new MemoryStream(TemDatagram.Decrypt(file)));
        r.ReadInt64();                                       // one section: a table
        Text(r);
        int columns = r.ReadInt32();
        for (int i = 0; i < columns; i++) Text(r);
        for (int i = 0; i < columns; i++) r.ReadInt32();
        int rows = r.ReadInt32();
        var items = new Dictionary<int, ITEM_TABLE>(rows);
        for (int i = 0; i < rows; i++)
        {
            var item = new ITEM_TABLE
            {
                n_ID = r.ReadInt32(), n_TYPE = r.ReadInt32(), n_TYPE_X = r.ReadInt32(), s_NAME = Text(r), s_ICON = Text(r), n_RARE = r.ReadInt32(),
                f_VALUE_X = (float)r.ReadDouble(), f_VALUE_Y = (float)r.ReadDouble(), n_SELL_ID = r.ReadInt32(), n_SELL_COUNT = r.ReadInt32(),
                n_DNA_CONVERT = r.ReadInt32(), n_MAX = r.ReadInt32(), n_FAKEITEM = r.ReadInt32(), s_HOWTOGET = Text(r), s_START_VERSION = Text(r),
                s_END_VERSION = Text(r), w_NAME = Text(r), w_TIP = Text(r),
            };
            items.TryAdd(item.n_ID, item);
        }
        return items;
    }

    private static string Text(BinaryReader r) => Encoding.Unicode.GetString(r.ReadBytes(r.ReadInt32()));
}
