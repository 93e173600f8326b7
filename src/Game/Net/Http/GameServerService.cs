using Varno.Game.Account;

namespace Varno.Game;

/// <summary>Talks to the game server of the player's zone, and keeps the client in step with it on every answer.</summary>
public sealed class GameServerService : VarnoServerService<GameServerService>
{
    /// <summary>The local player's id.</summary>
    public string PlayerIdentify { get; set; } = "LocalPlayer";
    public int ServiceZoneID { get; set; }
    /// <summary>A new day has begun and the home screen has yet to show it.</summary>
    public bool DayChange { get; set; }

    protected override void ParseServerResponse(RequestCommand cmd, IResponse res)
    {
        VarnoGameManager game = VarnoGameManager.Instance;
        if (res is VarnoGameResponse { ServerTime: not 0 } told) game.KeepInStep(told.ServerTime, cmd.askedAt);
        cmd.callbackEvent?.Invoke(res);
        if (res is not VarnoGameResponse { ServerTime: not 0 } answer)
        {
            game.ShowErrorMsg((int)Code.SYSTEM_INVALID_VERSION, true);
            return;
        }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_TOPBAR_DATA);
        if (LoginManager.Instance.IsClearServerInfo) return;
        if (ServerConfig.Instance.PatchVer == answer.PatchVer && game.GetServerDataCRC() == answer.DataCRC && game.GetServerExDataCRC() == answer.ExDataCRC)
        {
            if (game.IsLogin && game.IsPassedResetDate(answer.ServerTime, ResetRule.DailyReset)) DayChanged();
            return;
        }
        ServerConfig.Instance.PatchVer = answer.PatchVer;
        game.OfferNewPatch();
    }

    protected override bool WWWRequestError(WebRequest www, RequestCommand cmd)
    {
        if (base.WWWRequestError(www, cmd) && IsOfNewDay(www)) DayChanged();
        return true;
    }

    private static bool IsOfNewDay(WebRequest www) => VarnoGameManager.Instance is { IsLogin: true } game && game.IsPassedResetDate(ReadMember(www, "_d") ?? 0, ResetRule.DailyReset);

    /// <summary>What the player wanted was there yesterday, or until a moment ago.</summary>
    protected override void Explain(WebRequest www, int code, bool endsGame)
    {
        if (!endsGame && IsOfNewDay(www)) VarnoGameManager.Instance.ShowConfirmMsg("DAY_ALREADY_CHANGE", UIManager.Instance.GoHome);
        else if (code == (int)Code.STAGE_START_NOT_OPEN_YET) VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE");
        else base.Explain(www, code, endsGame);
    }

    /// <summary>Logs in again without the player's doing.</summary>
    private void DayChanged() => VarnoGameManager.Instance.LoginOfNewDay(() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHANGE_DAY));
}

/// <summary>Talks to the server that all zones share.</summary>
public sealed class GlobalServerService : VarnoServerService<GlobalServerService>
{
    protected override void ParseServerResponse(RequestCommand cmd, IResponse res) => cmd.callbackEvent?.Invoke(res);
}
