using Varno.LocalServer.Account;
using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>Logs players in and makes new ones.</summary>
internal sealed class AccountRules : AnswerRules
{
    // Milliseconds between two packets to the battle server, which thereby expects them without a cipher.
    private const sbyte BattlePace = 16;
    private const int FirstStage = 111, WelcomeCrystals = 300, WelcomeCoppers = 5000;

    public RetrievePatchVersionRes Answer(RetrievePatchVersionReq _, Call call) => new() { Android = call.Tables.PatchVersion, IOS = call.Tables.PatchVersion };
    public RetrieveServerStatusRes Answer(RetrieveServerStatusReq _, Call call)
    {
        OperatorWords words = call.Tables.Operators;
        OperatorWords.Closure[] closed = [.. words.Closed.Where(closure => closure.IsOn(call.Now))];
        return new()
        {
            BestServerInfo = new() { ZoneID = (short)words.Recommended }, OverloadInfo = new() { ZoneID = [.. words.Full.Select(town => (short)town)] },
            // Games know of one time for all that is closed.
            MaintenanceInfo = closed is not [var first, ..] ? new() : new()
            {
                Start = first.From, End = first.Until, TzOffset = $"{Call.Zone:+00;-00}00", ZoneID = [.. closed.Select(closure => (short)closure.Town)],
                Whitelist = new() { UID = [.. closed.SelectMany(closure => closure.Admits)] },
            },
            ControlInfo = new() { RequireDeviceInfo = 0, CollectAsyncTime = BattlePace, LockStepSync = (sbyte)(words.DuelsWait ? 1 : 0) },
        };
    }

    public CheckClientVersionRes Answer(CheckClientVersionReq r, Call _)
    {
        Check(r.AppVersion);
        return new();
    }

    /// <summary>A copy that speaks otherwise would meet errors without a reason.</summary>
    private static void Check(string version)
    {
        if (!version.EndsWith(ApiCommon.Fingerprint, StringComparison.Ordinal)) throw new Refusal(Code.SYSTEM_INVALID_VERSION);
    }

    public GetNoticeUrlRes Answer(GetNoticeUrlReq r, Call _) => new() { loginNoticeUrl = OperatorFile.Pages + "news/", gameNoticeUrl = OperatorFile.Pages + "news/" };
    public SdkLoginCallBackRes Answer(SdkLoginCallBackReq r, Call call) => new() { RetCode = call.Sessions.GiveCode(r.GameData) };

    public async Task<IResponse> Answer(LoginToServerReq r, Call call)
    {
        Check(r.AppVersion);
        if (call.Sessions.Recall(r.Account, r.Password) is { } known) return known;
        if (!call.Sessions.TakeCode(r.Password, r.Account)) return new LoginToServerRes { Code = (int)Code.LOGIN_INVALID_PASSWORD };
        return call.Store.Accounts.PlayerOf(r.Account) is { } owner ? await call.Sessions.Alone(owner, () => LogIn(owner, r, call)) : Moved;
    }

    /// <summary>The key was replaced when somebody took the account along, or it went with the account.</summary>
    private static LoginToServerRes Moved => new() { Code = (int)Code.LOGIN_LINK_ACCOUNT_NOT_EXIST };

    private static LoginToServerRes LogIn(string owner, LoginToServerReq r, Call call)
    {
        AccountBook accounts = call.Store.Accounts;
        KeyUse use = accounts.Use(r.Account, owner);
        if (use == KeyUse.Refused) return Moved;
        // An account is played in one place.
        if (use == KeyUse.Taken) accounts.PlayersWith(owner).ForEach(call.Sessions.End);
        string player = accounts.In(owner, call.Town);
        if (call.Tables.Operators.IsClosed(call.Town, player, call.Now)) throw new Refusal(Code.SYSTEM_IN_MAINTENANCE);
        if (call.Tables.Operators.Full.Contains(call.Town) && call.Sessions.Of(player) is null) return new() { Code = (int)Code.LOGIN_REACH_PLAYER_LIMIT };
        // And in one town.
        foreach (string other in accounts.PlayersWith(owner))
            if (other != player) call.Sessions.End(other);
        Language language = Enum.TryParse(r.Language, out Language named) ? named : Language.English;
        return call.Sessions.Remember(r.Account, r.Password, new()
        {
            Code = (int)Code.LOGIN_SUCCESS, Token = call.Sessions.Open(player, call.Town, language), PlayerID = player, BirthTime = accounts.Of(owner)?.Birth ?? "0", ServerID = (short)call.Town, AccountDbId = int.Parse(player),
            CurrentTime = (int)call.Now, TimeZone = Call.Zone, DayResetTime = call.Period(ResetRule.DailyReset), WeekResetTime = call.Period(ResetRule.WeeklyReset),
            MonthResetTime = call.Period(ResetRule.MonthlyReset),
        });
    }

    public RetrievePlayerInfoRes Answer(RetrievePlayerInfoReq _, Call call)
    {
        if (call.Player.Info is null) return new() { Code = (int)Code.PLAYER_INFO_NEW };
        call.Rest();
        return new() { Code = (int)Code.PLAYER_INFO_SUCCESS, PlayerInfo = call.Info };
    }

    public CreatePlayerRes Answer(CreatePlayerReq r, Call call)
    {
        if (call.Player.Info is not null) return new() { Code = (int)Code.CREATE_PLAYER_FAIL };
        ServerTables tables = call.Tables;
        int hero = tables["INITIAL_CHARA_ID"];
        CHARACTER_TABLE row = tables.Of<CHARACTER_TABLE>().GetValueOrDefault(hero) ?? throw new Refusal(Code.CREATE_PLAYER_FAIL);
        call.Player.Info = new()
        {
            Nickname = Name(r.Nickname), StandbyChara = hero, MainWeaponID = row.n_INIT_WEAPON1, SubWeaponID = row.n_INIT_WEAPON2, PlayerCreateTime = (int)call.Now,
            ActionPointTimer = (int)call.Now, EventActionPointTimer = (int)call.Now, EventActionPoint = tables["EP_MAX"], PortraitID = tables["INITIAL_HEAD_ID"],
        };
        call.Info.ActionPoint = call.EnergyLimit;
        call.AddHero(hero);
        foreach (int weapon in new[] { row.n_INIT_WEAPON1, row.n_INIT_WEAPON2 })
            if (weapon > 0) call.AddWeapon(weapon);
        call.Change(tables["ITEMID_MONEY"], WelcomeCoppers);
        call.Change(tables["ITEMID_FREE_JEWEL"], WelcomeCrystals);
        if (tables.StartsAtHome)
        {
            call.Player.Stages[FirstStage] = new() { StageID = FirstStage, Star = 7, ClearCount = 1 };
            call.Player.Tutorials = [.. tables.Of<TUTORIAL_TABLE>().Values.Select(row => row.n_SAVE).Where(flag => flag > 0).Distinct()];
        }
        // Tiri's own letter lies on top.
        Letters.Deliver(call);
        MailRules.Welcome(call);
        return new() { Code = (int)Code.CREATE_PLAYER_SUCCESS };
    }

    /// <summary>A player's name, as others may see it.</summary>
    public static string Name(string wanted) => Plain(wanted, 18);

    /// <summary>What a player has written, as others may see it: at most this long and in so many lines, and without signs that change a text's look.</summary>
    public static string Plain(string wanted, int longest, int lines = 1)
    {
        int line = 1;
        // What is a line too many goes on in the last one.
        string plain = new([.. wanted.Trim().Select(c => c == '\n' && ++line > lines ? ' ' : c).Where(c => c == '\n' || !char.IsControl(c) && c is not ('<' or '>'))]);
        return plain.Length > longest ? plain[..(char.IsHighSurrogate(plain[longest - 1]) ? longest - 1 : longest)] : plain;
    }

    public ChangeNicknameRes Answer(ChangeNicknameReq r, Call call)
    {
        string name = Name(r.Nickname);
        if (name.Length == 0) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        call.Info.Nickname = name;
        return new() { Nickname = name };
    }

    public RetrieveResetTimeRes Answer(RetrieveResetTimeReq _, Call call) => new()
    {
        CurrentTime = (int)call.Now, DayResetTime = call.Period(ResetRule.DailyReset), WeekResetTime = call.Period(ResetRule.WeeklyReset), MonthResetTime = call.Period(ResetRule.MonthlyReset),
        WebToken = call.Sessions.Readers.Invite(call.Player.Id),
    };
}
