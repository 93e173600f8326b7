using System.Net;
using System.Net.Sockets;

namespace Varno.Game;

/// <summary>One link to a socket server, good for one attempt: opens it, and turns packets into frames and back.</summary>
public abstract class SocketConnection
{
    private readonly Lock _closing = new();
    private bool _closed;

    protected TcpClient? tcpSocket;
    private string secretKey = CodecSettings.EncryptKey;
    private string secretIV = CodecSettings.Iv;

    /// <summary>Milliseconds that the server may take to accept or to send something.</summary>
    public int socketTimeout = 30000;

    /// <summary>The attempt is over, whatever came of it.</summary>
    public bool IsCompleted { get; private set; }

    /// <summary>A server may give a key of its own; it holds for all later frames of this link.</summary>
    public string SecretKey { set => secretKey = value; }
    public string SecretIV { set => secretIV = value; }

    public bool Connected() => IsCompleted && tcpSocket is { Connected: true };

    /// <summary>Opens the link on another thread and says there whether it did.</summary>
    public void BeginConnect(string host, int port, Action<bool> handler) => Task.Run(() =>
    {
        try { Connect(host, port); }
        // Whatever is wrong with the name, the port or the way there: the server can't be reached, and whoever waits must hear it.
        catch (Exception) { IsCompleted = true; }
        handler(Connected());
    });

    /// <summary>Opens the link and waits for it.</summary>
    public void Connect(string host, int port)
    {
        IPAddress[] addresses = ParseSpecificServerIP(host, out bool isIpV6);
        if (addresses.Length == 0) throw new SocketException((int)SocketError.HostNotFound);
        var client = new TcpClient(isIpV6 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork)
        {
            NoDelay = true,
            SendTimeout = socketTimeout,
            ReceiveTimeout = socketTimeout,
        };
        try { client.Connect(addresses, port); }
        catch
        {
            client.Dispose();
            throw;
        }
        lock (_closing)
        {
            if (_closed) client.Dispose();
            else OnOpened(tcpSocket = client);
            IsCompleted = true;
        }
    }

    /// <summary>The addresses to try. A name that has some of both kinds is reached over IPv6.</summary>
    public static IPAddress[] ParseSpecificServerIP(string? domainName, out bool isIpV6)
    {
        IPAddress[] all = string.IsNullOrEmpty(domainName) ? [] : Dns.GetHostAddresses(domainName);
        IPAddress[] six = Array.FindAll(all, a => a.AddressFamily == AddressFamily.InterNetworkV6);
        isIpV6 = six.Length > 0;
        return isIpV6 ? six : Array.FindAll(all, a => a.AddressFamily == AddressFamily.InterNetwork);
    }

    /// <summary>It can be closed a moment later than its client ends it, with what was still to be said.</summary>
    public virtual bool CanSayGoodbye => false;
    /// <summary>Sends the whole packet that is on its way. False when the other end takes no more.</summary>
    public virtual bool SendRest() => true;
    /// <summary>Says that nothing follows, and hears the other end out: whoever closes with something unread takes back what he has just said.</summary>
    public virtual void HangUp() { }

    /// <summary>Closes the link, also one that is still being opened. A pending read or write fails.</summary>
    public virtual void Disconnect()
    {
        lock (_closing)
        {
            _closed = true;
            IsCompleted = false;
            tcpSocket?.Dispose();
            tcpSocket = null;
        }
    }

    protected virtual void OnOpened(TcpClient client) { }

    /// <summary>The whole frame around a packet.</summary>
    public byte[] EncryptDataWithHeaderTail(byte[] rawData) => SocketFrame.Wrap(EncryptData(rawData));

    public virtual byte[] EncryptData(byte[] rawData) => SocketFrame.Encrypt(rawData, secretKey, secretIV);
    public virtual byte[] DecryptData(byte[] encryptedData) => SocketFrame.Decrypt(encryptedData, secretKey, secretIV);

    // A link works in turns or by polling; each kind lacks the other's operations.
    public virtual void Send(byte[] rawData) => throw WrongKind();
    public virtual byte[]? Recv() => throw WrongKind();
    public virtual bool AsyncPackageSending(out byte[]? sentData) => throw WrongKind();
    public virtual bool BeginWritePackage(byte[] rawData) => throw WrongKind();
    public virtual bool AsyncPackageReading(out byte[]? rawData) => throw WrongKind();
    public virtual void BeginReadPackage() => throw WrongKind();

    private static SocketException WrongKind() => new(-1);
}
