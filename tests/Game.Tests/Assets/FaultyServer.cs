/*
 * Answers HTTP requests by hand on a loopback socket, so that a test can spoil single replies down
 * to their bytes. Serve takes one connection after another and hands each to Answer, which notes
 * the path in Asked, uses up one fault from Next and replies from Files or else from the folder.
 * Tests set Files and Next before they set off a request.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Varno.Game.Tests;

internal enum Fault { None, Cut, Damaged, Missing, DiskFull }

/// <summary>A content server that fails as it is told. What it wasn't given comes out of a folder.</summary>
internal sealed class FaultyServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free one; Address reads it back once the listener has started.
    /// </summary>
    private readonly TcpListener _door = new(IPAddress.Loopback, 0);
    private readonly string _folder;

    public FaultyServer(string folder)
    {
        _folder = folder;
        _door.Start();
        _ = Serve();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_door.LocalEndpoint).Port}";
    /// <summary>By the end of their path.</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = [];
    public ConcurrentBag<string> Asked { get; } = [];
    /// <summary>What goes wrong with the next answers, and with how many.</summary>
    public (Fault Fault, int Times) Next { get; set; }

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                using TcpClient guest = await _door.AcceptTcpClientAsync();
                // Awaited before the next guest is let in, so requests use up Next strictly in
                // turn.
                await Answer(guest);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
    }

    private async Task Answer(TcpClient guest)
    {
        NetworkStream line = guest.GetStream();
        var request = new StreamReader(line, Encoding.ASCII);
        string path = (await request.ReadLineAsync())!.Split(' ')[1].Split('?')[0];
        while (await request.ReadLineAsync() is { Length: > 0 }) { }
        Asked.Add(path);
        Fault fault = Next.Times > 0 ? Next.Fault : Fault.None;
        Next = (Next.Fault, Next.Times - 1);

        // The first segment of the path is dropped: "/a/b/c" splits into "", "a", "b", "c" and
        // becomes "b/c" in the folder.
        string file = Path.Combine(_folder, string.Join('/', path.Split('/').Skip(2)));
        byte[] body = Files.FirstOrDefault(f => path.EndsWith(f.Key, StringComparison.Ordinal)).Value ?? (File.Exists(file) ? await File.ReadAllBytesAsync(file) : []);
        // The length stays the same, so only a checksum can tell; the body needs at least five
        // bytes.
        if (fault == Fault.Damaged) body = [.. body[..^5], 1, 2, 3, 4, 5];
        await line.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {(fault == Fault.Missing || body.Length == 0 ? "404 Not Found" : "200 OK")}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
        // The header has promised the full length, so half a body followed by the closed
        // connection is a broken transfer.
        await line.WriteAsync(fault == Fault.Cut ? body.AsMemory(0, body.Length / 2) : body);
    }

    public void Dispose() => _door.Dispose();
}
