namespace Varno.Shared;

public class CreatePlayerReq : VarnoGameRequest
{
    public string Nickname = "";
    public string ChannelId = "";
    public string sdkUserId = "";
    public string DeivceId = "";
    public string DeivceInfo = "";
}

public class CreatePlayerRes : VarnoGameResponse;

public class DeleteAccountReq : VarnoGameRequest
{
    public string Account = "";
}

public class DeleteAccountRes : VarnoGameResponse;

public class RetrievePlayerInfoReq : VarnoGameRequest;

public class RetrievePlayerInfoRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class RetrieveResetTimeReq : VarnoGameRequest
{
    public sbyte TimeZone;
}

public class RetrieveResetTimeRes : VarnoGameResponse
{
    public NetResetTimeInfo? DayResetTime;
    public NetResetTimeInfo? WeekResetTime;
    public NetResetTimeInfo? MonthResetTime;
    public int CurrentTime;
    public string WebToken = "";
}

public class ClientSyncBIReq : VarnoGameRequest
{
    public string MsgData = "";
}

public class ClientSyncBIRes : VarnoGameResponse;

public class SetPortraitReq : VarnoGameRequest
{
    public int PortraitItemID;
}

public class SetPortraitRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class SetTitleReq : VarnoGameRequest
{
    public int TitleItemID;
}

public class SetTitleRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class ChangeNicknameReq : VarnoGameRequest
{
    public string Nickname = "";
}

public class ChangeNicknameRes : VarnoGameResponse
{
    public string Nickname = "";
}

public class ChargeEnergyReq : VarnoGameRequest
{
    public sbyte ChargeType;
}

public class ChargeEnergyRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public NetChargeInfo? ChargeInfo;
    public List<NetItemInfo> ItemList = [];
}

public class ItemListReq : VarnoGameRequest;

public class ItemListRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}
