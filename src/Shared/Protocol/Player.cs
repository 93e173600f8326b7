/*
 * Requests to create, read and change the player. Changes to portrait, title and energy bring back
 * the whole NetPlayerInfo, which is null until set, while a new nickname comes back alone.
 */
namespace Varno.Shared;

public class CreatePlayerReq : VarnoGameRequest<CreatePlayerRes>
{
    public string Nickname = "";
    public string ChannelId = "";
    public string sdkUserId = "";
    public string DeivceId = "";
    public string DeivceInfo = "";
}

/// <summary>
/// Has no data of its own, just the inherited Code; the new player has to be fetched with
/// RetrievePlayerInfoReq.
/// </summary>
public class CreatePlayerRes : VarnoGameResponse;

public class RetrievePlayerInfoReq : VarnoGameRequest<RetrievePlayerInfoRes>;

public class RetrievePlayerInfoRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class RetrieveResetTimeReq : VarnoGameRequest<RetrieveResetTimeRes>
{
    public sbyte TimeZone;
}

public class RetrieveResetTimeRes : VarnoGameResponse
{
    /// <summary>
    /// The same three reset times and CurrentTime as in LoginToServerRes, so they can be renewed
    /// without another login.
    /// </summary>
    public NetResetTimeInfo? DayResetTime;
    public NetResetTimeInfo? WeekResetTime;
    public NetResetTimeInfo? MonthResetTime;
    public int CurrentTime;
    public string WebToken = "";
}

public class SetPortraitReq : VarnoGameRequest<SetPortraitRes>
{
    public int PortraitItemID;
}

public class SetPortraitRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class SetTitleReq : VarnoGameRequest<SetTitleRes>
{
    public int TitleItemID;
}

public class SetTitleRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class ChangeNicknameReq : VarnoGameRequest<ChangeNicknameRes>
{
    public string Nickname = "";
}

public class ChangeNicknameRes : VarnoGameResponse
{
    /// <summary>
    /// Take the name from here and put it into the stored NetPlayerInfo, since this answer carries
    /// no PlayerInfo apart from the inherited LatePlayer.
    /// </summary>
    public string Nickname = "";
}

public class ChargeEnergyReq : VarnoGameRequest<ChargeEnergyRes>
{
    public sbyte ChargeType;
}

public class ChargeEnergyRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public NetChargeInfo? ChargeInfo;
    public List<NetItemInfo> ItemList = [];
}
