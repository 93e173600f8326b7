using System.Net;
using System.Net.Sockets;

namespace Varno.LocalServer;

/// <summary>Plays the community server: takes players in and answers every frame they send with exactly one.</summary>
/// <param name="file">The database that keeps what players have told; without one it lives as long as the server.</param>
/// <param name="report">Receives a line when a rule failed; without it, standard error does.</param>
public sealed class CommunityServer(CommunityTerms terms, string file = ":memory:", Action<string>? report = null) : IDisposable
{
    private readonly Community _community = new(terms, file);
    private readonly Action<string> _report = report ?? Console.Error.WriteLine;
    private readonly HashSet<CommunityLink> _links = [];
    private TcpListener? _listener;
    private bool _ended;

    /// <summary>Where it listens; 0 before the start.</summary>
    public int Port => (_listener?.LocalEndpoint as IPEndPoint)?.Port ?? 0;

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
            _ = Serve(new CommunityLink(client, _community));
        }
    }

    private async Task Serve(CommunityLink link)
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
        try { await link.Run(); }
        catch (Exception e) when (CommunityLink.IsOutsideFault(e)) { }
        catch (Exception e) { _report($"community server: {e}"); }
        finally
        {
            lock (_links) _links.Remove(link);
            link.Dispose();
        }
    }

    /// <summary>Whether a player got something from another today.</summary>
    public bool HasGift(string player, string giver)
    {
        lock (_community) return _community.HasGift(player, giver);
    }

    public bool AreFriends(string player, string other)
    {
        lock (_community) return _community.AreFriends(player, other);
    }

    /// <summary>Removes all that others see of a player.</summary>
    public void Forget(string player)
    {
        lock (_community) _community.Forget(player);
    }

    /// <summary>Stops listening and hangs up on everybody.</summary>
    public void Dispose()
    {
        lock (_links)
        {
            _ended = true;
            foreach (CommunityLink link in _links) link.Dispose();
        }
        _listener?.Dispose();
        lock (_community)
            if (!_community.IsClosed) _community.Dispose();
    }
}
