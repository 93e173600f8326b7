using Varno.LocalServer.Account;

namespace Varno.LocalServer;

/// <summary>Logs players in and makes new ones.</summary>
internal sealed class AccountRules : AnswerRules
{
    // Milliseconds between two packets to the battle server, which thereby expects them without a cipher.
    private const sbyte BattlePace = 16;
    private const int FirstStage = 111, WelcomeCrystals = 300, WelcomeCoppers = 5000;

    public RetrievePatchVersionRes Answer(RetrievePatchVersionReq _, Call call) => new() { Android = call.Tables.PatchVersion, IOS = call.Tables.PatchVersion };
    public RetrieveServerStatusRes Answer(RetrieveServerStatusReq _, Call call) =>
        new() { BestServerInfo = new() { ZoneID = 1 }, ControlInfo = new() { RequireDeviceInfo = 0, CollectAsyncTime = BattlePace } };
    public CheckClientVersionRes Answer(CheckClientVersionReq _, Call call) => new();
    public GetNoticeUrlRes Answer(GetNoticeUrlReq _, Call call) => new() { loginNoticeUrl = call.Tables.Pages + "news/", gameNoticeUrl = call.Tables.Pages + "news/" };
    public SdkLoginCallBackRes Answer(SdkLoginCallBackReq r, Call call) => new() { RetCode = call.Sessions.GiveCode(r.GameData) };

    public LoginToServerRes Answer(LoginToServerReq r, Call call)
    {
        if (call.Sessions.Recall(r.Account, r.Password) is { } known) return known;
        if (!call.Sessions.TakeCode(r.Password, r.Account)) return new() { Code = (int)Code.LOGIN_INVALID_PASSWORD };
        // The key was replaced when somebody took the account along, or it went with the account.
        LoginToServerRes moved = new() { Code = (int)Code.LOGIN_LINK_ACCOUNT_NOT_EXIST };
        if (call.Store.Accounts.PlayerOf(r.Account) is not { } player) return moved;
        return call.Sessions.Alone(player, () =>
        {
            KeyUse use = call.Store.Accounts.Use(r.Account, player);
            if (use == KeyUse.Refused) return moved;
            // An account is played in one place.
            if (use == KeyUse.Taken) call.Sessions.End(player);
            return LogIn(player, r, call);
        });
    }

    private static LoginToServerRes LogIn(string player, LoginToServerReq r, Call call)
    {
        Language language = Enum.TryParse(r.Language, out Language named) ? named : Language.English;
        return call.Sessions.Remember(r.Account, r.Password, new()
        {
            Code = (int)Code.LOGIN_SUCCESS, Token = call.Sessions.Open(player, language), PlayerID = player, BirthTime = call.Store.Accounts.Of(player)?.Birth ?? "0", ServerID = 1, AccountDbId = int.Parse(player),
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
        MailRules.Welcome(call);
        return new() { Code = (int)Code.CREATE_PLAYER_SUCCESS };
    }

    /// <summary>A player's name, as others may see it.</summary>
    public static string Name(string wanted) => Plain(wanted, 18);

    /// <summary>What a player has written, as others may see it: at most this long, and without signs that change a text's look.</summary>
    public static string Plain(string wanted, int longest)
    {
        string plain = new([.. wanted.Trim().Where(c => !char.IsControl(c) && c is not ('<' or '>'))]);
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
