using System.Net;

namespace Varno.Engine;

/// <summary>What came of a request.</summary>
public enum WebOutcome
{
    /// <summary>Nothing yet.</summary>
    Running,
    /// <summary>An answer.</summary>
    Ok,
    /// <summary>The server refused, and its answer says why.</summary>
    HttpError,
    /// <summary>No answer: no connection, cut off, too late.</summary>
    TransportError,
    /// <summary>The answer can't be kept: the disk is full, or closed to the game.</summary>
    NotKept,
}

/// <summary>A request on its way, or what came of it. It changes between frames only.</summary>
public sealed class WebRequest : IDisposable
{
    internal readonly CancellationTokenSource Stop = new();
    internal double Deadline = double.PositiveInfinity;
    internal volatile float Part;
    internal volatile Action? Arrived;

    /// <summary>What came of it.</summary>
    public WebOutcome Outcome { get; internal set; }
    /// <summary>The HTTP status; 0 without an answer.</summary>
    public int Status { get; internal set; }
    /// <summary>How much of the answer is there, from 0 to 1.</summary>
    public float Progress => Outcome == WebOutcome.Ok ? 1 : Part;
    /// <summary>The answer, unless it went to a file.</summary>
    public byte[]? Body { get; internal set; }
    /// <summary>Why there is none.</summary>
    public string? Error { get; internal set; }
    /// <summary>Whether it is over.</summary>
    public bool IsDone => Outcome != WebOutcome.Running;

    /// <summary>Gives it up.</summary>
    public void Dispose()
    {
        if (!IsDone) Stop.Cancel();
    }
}

/// <summary>HTTP requests. Bytes travel on other threads; everything else happens on the main one. Time-outs run on the engine's clock.</summary>
public static class Web
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler { AllowAutoRedirect = true, UseCookies = false, AutomaticDecompression = DecompressionMethods.None, PooledConnectionIdleTimeout = TimeSpan.FromSeconds(20) })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };
    private static readonly List<WebRequest> Running = [];

    static Web() => Statics.OnReset(() =>
    {
        foreach (WebRequest r in Running) r.Stop.Cancel();
        Running.Clear();
    });

    /// <summary>Asks for a file; with <paramref name="saveTo"/> it goes there, and only a whole one arrives. <paramref name="language"/> is the code of the one that a page's reader speaks.</summary>
    public static WebRequest Get(string url, int timeoutSeconds = 0, string? saveTo = null, string? language = null) => Send(() =>
    {
        var message = new HttpRequestMessage(HttpMethod.Get, url);
        if (language is not null) message.Headers.TryAddWithoutValidation("Accept-Language", language);
        return message;
    }, timeoutSeconds, saveTo);

    /// <summary>Sends bytes with headers exactly as they are given.</summary>
    public static WebRequest Post(string url, byte[] body, IReadOnlyDictionary<string, string> headers, int timeoutSeconds) => Send(() =>
    {
        var message = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(body) };
        foreach ((string name, string value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content.Headers.TryAddWithoutValidation(name, value);
        return message;
    }, timeoutSeconds, null);

    private static WebRequest Send(Func<HttpRequestMessage> make, int timeoutSeconds, string? saveTo)
    {
        var request = new WebRequest();
        if (timeoutSeconds > 0) request.Deadline = GameTime.RealNow + timeoutSeconds;
        Running.Add(request);
        IDisposable open = OpenWork.Begin();
        _ = Task.Run(async () =>
        {
            try { await Run(request, make(), saveTo).ConfigureAwait(false); }
            catch (NotKeptException e) { request.Arrived = () => (request.Outcome, request.Error) = (WebOutcome.NotKept, e.Message); }
            catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException or UriFormatException or InvalidOperationException or UnauthorizedAccessException or NotSupportedException)
            {
                string why = e is OperationCanceledException ? "given up" : e.Message;
                request.Arrived = () => (request.Outcome, request.Error) = (WebOutcome.TransportError, why);
            }
            finally { open.Dispose(); }
        });
        return request;
    }

    private static async Task Run(WebRequest request, HttpRequestMessage message, string? saveTo)
    {
        CancellationToken stop = request.Stop.Token;
        using HttpResponseMessage answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop).ConfigureAwait(false);
        long length = answer.Content.Headers.ContentLength ?? 0;
        await using Stream from = await answer.Content.ReadAsStreamAsync(stop).ConfigureAwait(false);
        bool ok = answer.IsSuccessStatusCode;
        string? beside = ok && saveTo is not null ? AppFiles.LoadedPieceOf(saveTo) : null;
        byte[]? body = null;
        try
        {
            using (Stream to = beside is null ? new MemoryStream((int)Math.Min(length, 1 << 26)) : Keep(() => new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None, 1)))
            {
                var buffer = new byte[65536];
                long got = 0;
                for (int n; (n = await from.ReadAsync(buffer, stop).ConfigureAwait(false)) > 0;)
                {
                    Keep(() => to.Write(buffer, 0, n));
                    got += n;
                    if (length > 0) request.Part = got / (float)length;
                }
                if (to is MemoryStream memory) body = memory.ToArray();
            }
            if (beside is not null) Keep(() => File.Move(beside, saveTo!, overwrite: true));
        }
        catch when (beside is not null)
        {
            File.Delete(beside);
            throw;
        }
        int status = (int)answer.StatusCode;
        request.Arrived = () => (request.Outcome, request.Status, request.Body) = (ok ? WebOutcome.Ok : WebOutcome.HttpError, status, body);
    }

    private sealed class NotKeptException(Exception why) : Exception(why.Message, why);

    private static void Keep(Action write) => Keep(() =>
    {
        write();
        return true;
    });

    /// <summary>Tells a fault of the disk from one of the connection.</summary>
    private static T Keep<T>(Func<T> write)
    {
        try { return write(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new NotKeptException(e); }
    }

    internal static void Step()
    {
        for (int i = Running.Count - 1; i >= 0; i--)
        {
            WebRequest r = Running[i];
            if (r.Arrived is { } arrived) arrived();
            else if (GameTime.RealNow >= r.Deadline)
            {
                (r.Outcome, r.Error) = (WebOutcome.TransportError, "no answer in time");
                r.Stop.Cancel();
            }
            if (r.IsDone) Running.RemoveAt(i);
        }
    }
}
