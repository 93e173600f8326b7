using System.Net;
using System.Net.Sockets;

namespace Varno.LocalServer;

/// <summary>Lets socket clients in and answers every frame that they send with exactly one; what it answers is each server's own affair.</summary>
public abstract class SocketServer : IDisposable
{
    private readonly Action<string> _report;
    private readonly HashSet<SocketLink> _links = [];
    private TcpListener? _listener;
    private bool _ended;

    /// <param name="report">Receives a line when a rule failed; without it, standard error does.</param>
    private protected SocketServer(Action<string>? report) => _report = report ?? Console.Error.WriteLine;

    /// <summary>Where it listens; 0 before the start.</summary>
    public int Port => (_listener?.LocalEndpoint as IPEndPoint)?.Port ?? 0;

    /// <summary>Who comes from other machines.</summary>
    internal Visitors Visitors { private get; set; } = new(TimeProvider.System);

    /// <summary>Takes a new client in.</summary>
    private protected abstract SocketLink Take(TcpClient client);

    /// <summary>Listens on this port, or on any free one for 0. Only this machine is let in unless an address is given.</summary>
    public void Start(int port, IPAddress? address = null)
    {
        var listener = new TcpListener(address ?? IPAddress.Loopback, port);
        listener.Start();
        _listener = listener;
        _ = Accept(listener);
    }

    private async Task Accept(TcpListener listener)
    {
        while (!_ended)
        {
            TcpClient client;
            try { client = await listener.AcceptTcpClientAsync(); }
            // A caller that hung up before its turn is no reason to stop.
            catch (SocketException) when (!_ended) { continue; }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException) { return; }
            _ = LetIn(client);
        }
    }

    private async Task LetIn(TcpClient client)
    {
        using (client) await Visitors.Serve(client.Client.RemoteEndPoint, () => Serve(Take(client)));
    }

    private async Task Serve(SocketLink link)
    {
        lock (_links)
        {
            if (_ended)
            {
                link.Dispose();
                return;
            }
            _links.Add(link);
        }
        try { await link.Run(Visitors); }
        catch (Exception e) when (SocketLink.IsOutsideFault(e)) { }
        catch (Exception e) { _report($"{GetType().Name}: {e}"); }
        finally
        {
            lock (_links) _links.Remove(link);
            link.Dispose();
        }
    }

    /// <summary>Hangs up on one player.</summary>
    internal void HangUp(string player)
    {
        SocketLink[] all;
        lock (_links) all = [.. _links];
        foreach (SocketLink link in all) link.HangUp(player);
    }

    /// <summary>Stops listening and hangs up on everybody.</summary>
    public virtual void Dispose()
    {
        lock (_links)
        {
            _ended = true;
            foreach (SocketLink link in _links) link.Dispose();
        }
        _listener?.Dispose();
    }
}
