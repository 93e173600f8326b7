namespace Varno.Shared;

/// <summary>Asks: create player.</summary>
public class CreatePlayerReq : VarnoGameRequest<CreatePlayerRes>
{
    public string Nickname = "";
    public string ChannelId = "";
    public string sdkUserId = "";
    public string DeivceId = "";
    public string DeivceInfo = "";
}

/// <summary>Answers: create player.</summary>
public class CreatePlayerRes : VarnoGameResponse;

/// <summary>Asks: delete account.</summary>
public class DeleteAccountReq : VarnoGameRequest<DeleteAccountRes>
{
    public string Account = "";
}

/// <summary>Answers: delete account.</summary>
public class DeleteAccountRes : VarnoGameResponse;

/// <summary>Asks: retrieve player info.</summary>
public class RetrievePlayerInfoReq : VarnoGameRequest<RetrievePlayerInfoRes>;

/// <summary>Answers: retrieve player info.</summary>
public class RetrievePlayerInfoRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: retrieve reset time.</summary>
public class RetrieveResetTimeReq : VarnoGameRequest<RetrieveResetTimeRes>
{
    public sbyte TimeZone;
}

/// <summary>Answers: retrieve reset time.</summary>
public class RetrieveResetTimeRes : VarnoGameResponse
{
    public NetResetTimeInfo? DayResetTime;
    public NetResetTimeInfo? WeekResetTime;
    public NetResetTimeInfo? MonthResetTime;
    public int CurrentTime;
    public string WebToken = "";
}

/// <summary>Asks: client sync bi.</summary>
public class ClientSyncBIReq : VarnoGameRequest<ClientSyncBIRes>
{
    public string MsgData = "";
}

/// <summary>Answers: client sync bi.</summary>
public class ClientSyncBIRes : VarnoGameResponse;

/// <summary>Asks: set portrait.</summary>
public class SetPortraitReq : VarnoGameRequest<SetPortraitRes>
{
    public int PortraitItemID;
}

/// <summary>Answers: set portrait.</summary>
public class SetPortraitRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: set title.</summary>
public class SetTitleReq : VarnoGameRequest<SetTitleRes>
{
    public int TitleItemID;
}

/// <summary>Answers: set title.</summary>
public class SetTitleRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: change nickname.</summary>
public class ChangeNicknameReq : VarnoGameRequest<ChangeNicknameRes>
{
    public string Nickname = "";
}

/// <summary>Answers: change nickname.</summary>
public class ChangeNicknameRes : VarnoGameResponse
{
    public string Nickname = "";
}

/// <summary>Asks: charge energy.</summary>
public class ChargeEnergyReq : VarnoGameRequest<ChargeEnergyRes>
{
    public sbyte ChargeType;
}

/// <summary>Answers: charge energy.</summary>
public class ChargeEnergyRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public NetChargeInfo? ChargeInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: item list.</summary>
public class ItemListReq : VarnoGameRequest<ItemListRes>;

/// <summary>Answers: item list.</summary>
public class ItemListRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}
