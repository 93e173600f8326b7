using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varno.LocalServer.Operators;

/// <summary>The operators' file, which lies beside the players' database and is read again whenever it has changed. While there is a fault in it, what it said before counts.</summary>
internal sealed class OperatorFile(string path, ServerTables tables)
{
    /// <summary>Stands in addresses for the one at which this server's pages begin, until somebody is told of them: each finds them where he has found the server.</summary>
    public const string Pages = "{pages}";

    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNameCaseInsensitive = true, IncludeFields = true, AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
    };

    private readonly Lock _gate = new();
    private DateTime _seen;

    /// <summary>Looks whether the file has changed.</summary>
    public void Renew()
    {
        // A file that isn't there has a date, too.
        DateTime written = File.GetLastWriteTimeUtc(path);
        if (written == _seen) return;
        lock (_gate)
        {
            if (written == _seen) return;
            try
            {
                OperatorWords words = File.Exists(path) ? JsonSerializer.Deserialize<OperatorWords>(File.ReadAllText(path), Options) ?? new() : new();
                words.Check();
                Put(words);
                tables.Operators = words;
            }
            catch (JsonException e) { Tell($", line {e.LineNumber + 1}: {e.Message}"); }
            // Whatever else is wrong there, players go on.
            catch (Exception e) { Tell($": {e.Message}"); }
            _seen = written;
        }
    }

    private void Tell(string fault) => Console.Error.WriteLine($"local server: {Path.GetFileName(path)}{fault} What it said before still counts.");

    /// <summary>The server judges by the rows that it tells.</summary>
    private void Put(OperatorWords words)
    {
        tables.Overlay<SHOP_TABLE, NetShopInfoEx>(words.Goods, row => row.n_ID);
        tables.Overlay<GACHALIST_TABLE, NetGachaEventInfoEx>(words.Openings, row => row.n_ID);
        tables.Overlay<GACHA_TABLE, NetGachaInfoEx>(words.Prizes, row => row.n_ID);
        tables.Overlay<ITEM_TABLE, NetItemInfoEx>(words.Items, row => row.n_ID);
        tables.Overlay<EVENT_TABLE, NetEventEx>(words.Events, row => row.n_ID);
    }
}
