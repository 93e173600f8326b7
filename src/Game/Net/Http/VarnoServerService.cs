using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Varno.Game.Account;

namespace Varno.Game;

/// <summary>What both HTTP services do when a request fails: send it again, tell the player, or go back to the title.</summary>
public abstract class VarnoServerService<T> : ServerService<T> where T : VarnoServerService<T>, new()
{
    public bool IsSending { get; private set; }

    protected override void SendingRequest(bool isSending)
    {
        IsSending = isSending;
        UIManager.Instance.Connecting(isSending);
    }

    protected override void WWWNetworkError(RequestCommand cmd)
    {
        if (cmd.autoRetryCount < HttpSetting.RetryLimit)
        {
            cmd.autoRetryCount++;
            StartRoutine(BeginCommand(cmd));
            return;
        }
        // The start-up asks the player itself, and then for the addresses anew: this one may be wrong.
        if (VarnoGameManager.IsStartingUp) cmd.Complete(false);
        else AskToResend(cmd, () => ReturnToTitle(false));
    }

    protected override void WWWDecryptError(RequestCommand cmd) => VarnoGameManager.Instance.ShowMessageAndReturnTitle("SEQUENCE_INVALID");

    /// <summary>True when the player stays where they are after a plain error message.</summary>
    protected override bool WWWRequestError(WebRequest www, RequestCommand cmd)
    {
        if (ReadMember(www, "_b") is not { } code)
        {
            Log.Error($"the server refused {cmd.serverRequest.GetType().Name} and gave no reason");
            ReturnToTitle(true);
            return false;
        }
        VarnoGameManager game = VarnoGameManager.Instance;
        switch ((Code)code)
        {
            // A server on this machine refuses without a reason what it can't keep. Once there is room, nothing is lost: not even a stage that was won meanwhile.
            case Code.SYSTEM_NONE when !AppFiles.CanWrite():
                AskToResend(cmd, () => ReturnToTitle(false), isDiskFull: true);
                return false;
            case Code.SYSTEM_INVALID_VERSION:
                StoreHelper.OpenMarket();
                return false;
            case Code.SYSTEM_INVALID_REQUEST_TIME:
                AskToResend(cmd, () => ReturnToTitle(false));
                return false;
            case Code.SYSTEM_SEQID_NOT_FOUND or Code.SYSTEM_SEQID_NOT_CONTINUOUS:
                game.ShowMessageAndReturnTitle("SEQUENCE_INVALID");
                return false;
            case Code.SYSTEM_TOKEN_NOT_FOUND or Code.SYSTEM_INVALID_TOKEN or Code.SYSTEM_TOKEN_EXPIRE:
                // A new login is no matter of the session before it, and may wait behind what that one has asked.
                if (LoginManager.Instance.IsClearServerInfo) SendNextCommand();
                else game.ShowMessageAndReturnTitle("AUTHENTICATION_EXPIRED");
                return false;
            case Code.SYSTEM_IN_MAINTENANCE:
                game.ShowMessageAndReturnTitle("SYSTEM_SERVER_MAINTENANCE");
                return false;
            case Code.SYSTEM_OPERATION_DEDUCT_RELOGIN or Code.GACHA_DRAW_NO_EVENT or Code.SHOP_PURCHASE_NO_SUCH_ITEM or Code.SHOP_PURCHASE_INVALID_COUNT:
                game.ShowMessageAndReturnTitle("SYSTEM_PATCHVER_CHANGED");
                return false;
            case Code.SYSTEM_INVALID_REGION:
                game.ShowMessageAndReturnTitle("NETWORK_NOT_REACHABLE_TITLE");
                return false;
            case Code.SYSTEM_CHANGEDAY_PROCESSING:
                SeqID++;
                TellOfNewDay();
                return false;
            case Code.GUILD_DATA_LOCKED:
                CommonUIHelper.ShowCommonTipUI("SYSTEM_BUSY");
                // The server doesn't count it, but nobody leaves: the next one takes its number.
                SendNextCommand();
                return false;
            case Code.SWITCH_FUNCTION_GACHA:
                SeqID++;
                CommonUIHelper.ShowCommonTipUI("GACHA_DRAW_MAINTENANCE");
                return false;
            case >= Code.ERROR_MESSAGE_9000 and <= (Code)9999:
                SeqID++;
                CommonUIHelper.ShowCommonTipUI($"ERROR_MESSAGE_{code}");
                return false;
        }
        Explain(www, code, cmd.errorReturnTitle);
        if (!cmd.errorReturnTitle) SeqID++;
        return !cmd.errorReturnTitle;
    }

    /// <summary>Says that something was refused for which nobody has better words.</summary>
    protected virtual void Explain(WebRequest www, int code, bool endsGame) => VarnoGameManager.Instance.ShowErrorMsg(code, endsGame);

    private static void TellOfNewDay()
    {
        UIManager ui = UIManager.Instance;
        if (ui.IsLoading) ui.CloseLoadingUI(null, 0.5f);
        UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "CROSS_REFRESH", "COMMON_OK", ui.GoHome));
    }

    protected static void ReturnToTitle(bool clearSE)
    {
        // Without tables there is no title yet: the start-up asks whether to try again.
        if (VarnoGameManager.IsStartingUp) return;
        UIManager.Instance.CloseAllUI(() => VarnoSceneManager.Instance.ChangeScene("switch", VarnoSceneManager.LoadingType.DEFAULT, null, clearSE));
    }

    /// <summary>A number of a refusal's plain JSON; 0 when it lacks it, null when it is no JSON.</summary>
    protected static int? ReadMember(WebRequest www, string name)
    {
        try
        {
            JsonNode? value = JsonNode.Parse(Encoding.ASCII.GetString(www.Body ?? []))?.AsObject()[name];
            return value is null ? 0 : value.GetValueKind() == JsonValueKind.String ? int.Parse(value.GetValue<string>()) : value.GetValue<int>();
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or OverflowException or NullReferenceException) { return null; }
    }
}
