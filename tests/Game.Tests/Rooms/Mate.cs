using System.Diagnostics;
using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>A player at one of the servers where battles are gathered and fought, without a game of his own.</summary>
internal abstract class Mate(string id, int port, string host = "127.0.0.1") : BareLink(port, host)
{
    private readonly List<IFlatbufferObject> _heard = [];

    public string Id => id;

    protected abstract IFlatbufferObject? Read(RecvProtocol message);

    public void Say(params SendProtocol[] messages) => _heard.AddRange(Exchange(messages).Select(Read).OfType<IFlatbufferObject>());

    /// <summary>The next message of a kind, which may still be on its way. What came before it is forgotten.</summary>
    public T Next<T>() where T : IFlatbufferObject
    {
        for (var waited = Stopwatch.StartNew(); waited.ElapsedMilliseconds < 60_000; Thread.Sleep(5), Say())
            if (_heard.FindIndex(m => m is T) is >= 0 and var at)
            {
                var found = (T)_heard[at];
                _heard.RemoveRange(0, at + 1);
                return found;
            }
        throw new TimeoutException($"{Id} didn't hear {typeof(T).Name}");
    }

    /// <summary>The next message of a kind that has come already; null when there is none.</summary>
    public T? Hears<T>() where T : struct, IFlatbufferObject
    {
        int at = _heard.FindIndex(m => m is T);
        if (at < 0) return null;
        var found = (T)_heard[at];
        _heard.RemoveRange(0, at + 1);
        return found;
    }

    /// <summary>Asks, and returns the answer.</summary>
    public T Ask<T>(SendProtocol request) where T : IFlatbufferObject
    {
        Say(request);
        return Next<T>();
    }
}
