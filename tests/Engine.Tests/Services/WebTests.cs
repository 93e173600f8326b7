using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Varno.Engine.Tests;

public class WebTests : EngineFixture
{
    private readonly TcpListener _door = new(IPAddress.Loopback, 0);

    public WebTests() => _door.Start();

    private string Url => $"http://127.0.0.1:{((IPEndPoint)_door.LocalEndpoint).Port}/a%2Fb?c=%20";

    /// <summary>Answers the next request, and gives what it said.</summary>
    private async Task<string> Answer(string answer)
    {
        using TcpClient guest = await _door.AcceptTcpClientAsync();
        var bytes = new byte[4096];
        string said = "";
        while (!said.Contains("\r\n\r\n", StringComparison.Ordinal) || said.Contains("POST", StringComparison.Ordinal) && !said.EndsWith("body", StringComparison.Ordinal))
            said += Encoding.ASCII.GetString(bytes, 0, await guest.GetStream().ReadAsync(bytes));
        await guest.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer.Replace("\n", "\r\n")));
        return said;
    }

    private static WebRequest Finish(WebRequest request)
    {
        Until(() => request.IsDone);
        return request;
    }

    [Fact]
    public async Task Requests_travel_as_they_are_and_answers_refusals_and_silence_stay_apart()
    {
        Task<string> said = Answer("HTTP/1.1 200 OK\nContent-Length: 4\nConnection: close\n\nfine");
        var headers = new Dictionary<string, string> { ["authorization"] = "bare token", ["Content-Type"] = "text/plain" };
        WebRequest request = Finish(Web.Post(Url, "body"u8.ToArray(), headers, 5));
        Assert.Equal((WebOutcome.Ok, 200, 1f, "fine"), (request.Outcome, request.Status, request.Progress, Encoding.ASCII.GetString(request.Body!)));
        string[] lines = (await said).Split("\r\n");
        Assert.Equal("POST /a%2Fb?c=%20 HTTP/1.1", lines[0]);
        Assert.Contains("authorization: bare token", lines, StringComparer.OrdinalIgnoreCase);
        Assert.Contains("Content-Type: text/plain", lines);

        _ = Answer("HTTP/1.1 403 Forbidden\nContent-Length: 3\nConnection: close\n\nwhy");
        request = Finish(Web.Get(Url));
        Assert.Equal((WebOutcome.HttpError, 403, "why"), (request.Outcome, request.Status, Encoding.ASCII.GetString(request.Body!)));
        _ = Answer("HTTP/1.1 200 OK\nContent-Length: 9\nConnection: close\n\ncut");
        Assert.Equal(WebOutcome.TransportError, Finish(Web.Get(Url)).Outcome);
        Assert.Equal(WebOutcome.TransportError, Finish(Web.Get("no address")).Outcome);
    }

    [Fact]
    public void A_server_that_hangs_holds_one_frame_and_then_the_time_out_counts()
    {
        OpenWork.Patience = TimeSpan.FromMilliseconds(50);
        double real = WallClock.Milliseconds;
        WebRequest request = Web.Get(Url, 20);
        Frames(60 * 19);
        Assert.False(request.IsDone);
        Frames(90);
        Assert.Equal((WebOutcome.TransportError, 0), (request.Outcome, request.Status));
        Assert.InRange(WallClock.Milliseconds - real, 50, 5000);
    }

    public override void Dispose()
    {
        base.Dispose();
        _door.Dispose();
    }
}
