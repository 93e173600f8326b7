namespace Varno.Shared;

/// <summary>Asks: retrieve fslist.</summary>
public class RetrieveFSListReq : VarnoGameRequest<RetrieveFSListRes>;

/// <summary>Answers: retrieve fslist.</summary>
public class RetrieveFSListRes : VarnoGameResponse
{
    public List<NetFinalStrikeInfo> FSList = [];
}

/// <summary>Asks: fssetup.</summary>
public class FSSetupReq : VarnoGameRequest<FSSetupRes>
{
    public int FinalStrikeID;
    public sbyte WieldPart;
}

/// <summary>Answers: fssetup.</summary>
public class FSSetupRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: fsunlock.</summary>
public class FSUnlockReq : VarnoGameRequest<FSUnlockRes>
{
    public int TableDataID;
}

/// <summary>Answers: fsunlock.</summary>
public class FSUnlockRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: fsupgrade star.</summary>
public class FSUpgradeStarReq : VarnoGameRequest<FSUpgradeStarRes>
{
    public int FinalStrikeID;
    public int UpgradeId;
}

/// <summary>Answers: fsupgrade star.</summary>
public class FSUpgradeStarRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: fslevel up.</summary>
public class FSLevelUpReq : VarnoGameRequest<FSLevelUpRes>
{
    public int TableDataID;
}

/// <summary>Answers: fslevel up.</summary>
public class FSLevelUpRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}
