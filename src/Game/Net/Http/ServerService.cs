using System.Text;

namespace Varno.Game;

/// <summary>The limits of talks with the HTTP servers.</summary>
public static class HttpSetting
{
    /// <summary>Milliseconds between an answer and the next request.</summary>
    public const double MinRequestDuration = 100;
    /// <summary>Seconds until a request counts as lost.</summary>
    public const int Timeout = 30;
    /// <summary>How often a lost request is sent again before the player is asked.</summary>
    public const int RetryLimit = 2;
}

/// <summary>One call on its way through the queue.</summary>
public sealed class RequestCommand
{
    public Action<IResponse>? callbackEvent;
    public required IRequest serverRequest;
    public Type? responseType;
    public int autoRetryCount;
    public bool errorReturnTitle;
    /// <summary>The server's time, as the game knew it then.</summary>
    public long askedAt;
    /// <summary>Told once when the call is over, whatever came of it: screens release their locks on it.</summary>
    public Action<bool>? completed;

    public void Complete(bool success)
    {
        Action<bool>? done = completed;
        completed = null;
        done?.Invoke(success);
    }
}

/// <summary>Sends one request at a time to a server and hands the decoded answers out, in the order they were asked for.</summary>
public abstract class ServerService<T> : SceneSingleton<T> where T : ServerService<T>, new()
{
    private static readonly Wait Spacing = Wait.RealSeconds((float)(HttpSetting.MinRequestDuration / 1000));
    private readonly Queue<RequestCommand> queRequest = new();
    private double _lastResponseTime = double.NegativeInfinity;
    private RequestCommand? lastRequestCommand;
    /// <summary>Got lost too often: whether it goes out again is the player's choice, and until then nothing else may take its number.</summary>
    private RequestCommand? _undecided;

    /// <summary>Proves who asks; it is never logged, shown or stored.</summary>
    public string ServiceToken { get; set; } = "";
    /// <summary>Counts the answers; the server refuses a gap.</summary>
    public int SeqID;
    public string ServerUrl { get; set; } = "";

    /// <summary>Queues a request. The callback hears of a decoded answer only, <paramref name="completed"/> of every end.</summary>
    public virtual void SendRequest<U>(IRequest req, Action<U>? cb, bool errorRtnTitle = false, Action<bool>? completed = null) where U : IResponse
    {
        SendCommand(new()
        {
            serverRequest = req, responseType = typeof(U), callbackEvent = res => cb?.Invoke((U)res), errorReturnTitle = errorRtnTitle, completed = completed,
        });
    }

    protected void SendCommand(RequestCommand command)
    {
        queRequest.Enqueue(command);
        SendNextCommand();
    }

    protected void SendNextCommand()
    {
        if (lastRequestCommand is null && _undecided is null && queRequest.TryDequeue(out RequestCommand? next)) StartRoutine(BeginCommand(next));
    }

    /// <summary>Forgets what waits; a request that is on its way runs to its end.</summary>
    public void ClearCommand()
    {
        while (queRequest.TryDequeue(out RequestCommand? waiting)) waiting.Complete(false);
    }

    public bool ContainsRequest(Type type) =>
        (lastRequestCommand ?? _undecided)?.serverRequest.GetType() == type || queRequest.Any(c => c.serverRequest.GetType() == type);

    /// <summary>Holds everything back until the player has said whether a request goes out again.</summary>
    protected void AskToResend(RequestCommand cmd, Callback no, bool isDiskFull = false)
    {
        _undecided = cmd;
        VarnoGameManager game = VarnoGameManager.Instance;
        CommonUI box = isDiskFull ? game.ShowRetryMsg(FileTrouble.Saving, Resend, no, "COMMON_TIP") : game.ShowRetryMsg(Resend, no);
        // However the question goes away, without a yes the request is over.
        box.closeCB = box.backToHometopCB = () =>
        {
            if (_undecided != cmd) return;
            _undecided = null;
            cmd.Complete(false);
        };

        void Resend()
        {
            _undecided = null;
            StartRoutine(BeginCommand(cmd));
        }
    }

    /// <summary>One exchange; a lost one begins again here without going through the queue.</summary>
    protected IEnumerator<Wait?> BeginCommand(RequestCommand cmd)
    {
        if (string.IsNullOrEmpty(ServerUrl))
        {
            Log.Error("ServerUrl is not Initialized");
            cmd.Complete(false);
            yield break;
        }
        cmd.serverRequest.SeqID = SeqID;
        lastRequestCommand = cmd;
        SendingRequest(true);
        if (GameTime.RealNow - _lastResponseTime < HttpSetting.MinRequestDuration / 1000) yield return Spacing;

        // A try that was answered and got lost may be answered with the same words again.
        if (cmd.askedAt == 0) cmd.askedAt = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        using WebRequest www = Web.Post($"{ServerUrl.TrimEnd('/')}/{cmd.serverRequest.GetType().Name}",
            Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(cmd.serverRequest))),
            new Dictionary<string, string>
            {
                ["authorization"] = ServiceToken, ["Content-Type"] = "text/plain", ["user-agent"] = "",
                ["Accept-Language"] = LocalizationScriptableObject.GetPopupInfo(LocalizationScriptableObject.Instance.m_Language).Code,
            }, HttpSetting.Timeout);
        while (!www.IsDone) yield return Wait.EndOfFrame;

        _lastResponseTime = GameTime.RealNow;
        lastRequestCommand = null;
        SendingRequest(false);
        if (www.Outcome != WebOutcome.Ok)
        {
            Net.LoggingIn = false;
            if (www.Outcome == WebOutcome.TransportError) WWWNetworkError(cmd);
            else
            {
                WWWRequestError(www, cmd);
                if (_undecided == cmd) yield break;
                cmd.Complete(false);
                // A refusal that was counted leaves the player in place, and what waits behind it is still wanted.
                if (SeqID != cmd.serverRequest.SeqID) SendNextCommand();
            }
            yield break;
        }
        if (Handle(www.Body ?? [], cmd)) SendNextCommand();
    }

    private bool Handle(byte[] body, RequestCommand cmd)
    {
        try
        {
            string json = AesCrypto.Decode(Encoding.ASCII.GetString(LZ4Helper.DecodeWithoutHeader(body)));
            SeqID++;
            if (cmd.responseType is not null)
                ParseServerResponse(cmd, (IResponse)(JsonHelper.Deserialize(json, cmd.responseType) ?? throw new InvalidDataException("an empty answer")));
            cmd.Complete(true);
            return true;
        }
        catch (Exception e)
        {
            // Whatever went wrong, the two sides no longer agree: the player starts over at the title.
            Log.Error($"the answer to {cmd.serverRequest.GetType().Name}", e);
            cmd.Complete(false);
            WWWDecryptError(cmd);
            return false;
        }
    }

    protected abstract void SendingRequest(bool isSending);
    protected abstract void ParseServerResponse(RequestCommand cmd, IResponse res);
    protected abstract bool WWWRequestError(WebRequest www, RequestCommand cmd);
    protected abstract void WWWNetworkError(RequestCommand cmd);
    protected abstract void WWWDecryptError(RequestCommand cmd);
}
