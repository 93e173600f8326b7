using System.Net;

namespace Varno.LocalServer;

/// <summary>Other machines that have found these servers. None of them can take so much that nothing is left for others, or for the game that runs here. This machine has no limits.</summary>
public sealed class Visitors(TimeProvider clock)
{
    /// <summary>A game has one line to each server, and a few more while it fetches files. Whoever asks for a way in leaves something behind: codes, and new players.</summary>
    private const int MostLines = 40, MostQuestions = 40;

    private sealed class Visitor(TimeProvider clock)
    {
        public int Lines;
        public readonly SemaphoreSlim Request = new(1, 1), Frame = new(1, 1);
        public readonly Budget Questions = new(clock, MostQuestions);
    }

    private readonly Dictionary<IPAddress, Visitor> _all = [];

    /// <summary>Serves a line, or hangs up on a machine that has enough of them.</summary>
    public async Task Serve(EndPoint? from, Func<Task> serve)
    {
        Visitor? visitor = Find((from as IPEndPoint)?.Address);
        if (visitor is not null && Interlocked.Increment(ref visitor.Lines) > MostLines)
        {
            Interlocked.Decrement(ref visitor.Lines);
            return;
        }
        try { await serve(); }
        finally { if (visitor is not null) Interlocked.Decrement(ref visitor.Lines); }
    }

    /// <summary>Answers one request of a machine after the other, as games send them: while a large one is read it takes much memory, and a core.</summary>
    public Task Answer(IPAddress? from, Func<Task> answer) => InTurn(Find(from)?.Request, answer);

    /// <summary>The same for frames, which no request holds up. While one is answered all others wait at that server: with forty lines a machine would always be next.</summary>
    public Task AnswerFrame(IPAddress? from, Action answer) => InTurn(Find(from)?.Frame, () =>
    {
        answer();
        return Task.CompletedTask;
    });

    private static async Task InTurn(SemaphoreSlim? turn, Func<Task> answer)
    {
        if (turn is not null) await turn.WaitAsync();
        try { await answer(); }
        finally { turn?.Release(); }
    }

    /// <summary>Whether somebody may ask for a way in, or anything before he is in.</summary>
    public bool MayAsk(IPAddress? from)
    {
        if (Find(from) is not { } visitor) return true;
        lock (visitor) return visitor.Questions.Take();
    }

    private Visitor? Find(IPAddress? address)
    {
        if (address is null || IPAddress.IsLoopback(address)) return null;
        lock (_all) return _all.TryGetValue(address, out Visitor? known) ? known : _all[address] = new(clock);
    }
}
