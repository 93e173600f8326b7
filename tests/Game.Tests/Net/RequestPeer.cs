using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json.Nodes;

namespace Varno.Game.Tests;

/// <summary>A game server that answers each request as a test tells it, and for null hangs up.</summary>
internal sealed class RequestPeer : IDisposable
{
    private readonly TcpListener _door = new(IPAddress.Loopback, 0);
    private readonly Func<string, (int Status, byte[] Body)?> _answer;

    public RequestPeer(Func<string, (int Status, byte[] Body)?> answer)
    {
        _answer = answer;
        _door.Start();
        _ = Serve();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_door.LocalEndpoint).Port}";
    /// <summary>What came: names and sequence numbers.</summary>
    public ConcurrentQueue<string> Asked { get; } = [];

    public static (int, byte[]) Good(VarnoGameResponse answer) => (200, LZ4Helper.EncodeWithoutHeader(Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(answer)))));
    public static (int, byte[]) Refused(int code) => (400, Encoding.ASCII.GetBytes($$"""{"_b":{{code}},"_d":1}"""));

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                using TcpClient guest = await _door.AcceptTcpClientAsync();
                await Answer(guest.GetStream());
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
    }

    private async Task Answer(NetworkStream line)
    {
        var request = new StreamReader(line, Encoding.ASCII);
        string name = (await request.ReadLineAsync())!.Split(' ')[1].Trim('/');
        int length = 0;
        while (await request.ReadLineAsync() is { Length: > 0 } header)
            if (header.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase)) length = int.Parse(header[15..]);
        var body = new char[length];
        await request.ReadBlockAsync(body);
        Asked.Enqueue($"{name} {JsonNode.Parse(AesCrypto.Decode(new string(body)))!["SeqID"]}");
        if (_answer(name) is not { } answer) return;
        await line.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {answer.Status} So\r\nContent-Length: {answer.Body.Length}\r\nConnection: close\r\n\r\n"));
        await line.WriteAsync(answer.Body);
    }

    public void Dispose() => _door.Dispose();
}
