/*
 * Requests to equip, unlock and improve final strikes. Equipping changes the player's record,
 * where MainWeaponFSID and SubWeaponFSID are kept; the others return the final strike and items.
 */
namespace Varno.Shared;

public class FSSetupReq : VarnoGameRequest<FSSetupRes>
{
    public int FinalStrikeID;
    public sbyte WieldPart;
}

public class FSSetupRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

public class FSUnlockReq : VarnoGameRequest<FSUnlockRes>
{
    /// <summary>
    /// Unlocking and levelling up go by TableDataID, equipping and raising stars by FinalStrikeID.
    /// Don't pass one for the other.
    /// </summary>
    public int TableDataID;
}

public class FSUnlockRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}

public class FSUpgradeStarReq : VarnoGameRequest<FSUpgradeStarRes>
{
    public int FinalStrikeID;
    public int UpgradeId;
}

public class FSUpgradeStarRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}

public class FSLevelUpReq : VarnoGameRequest<FSLevelUpRes>
{
    public int TableDataID;
}

public class FSLevelUpRes : VarnoGameResponse
{
    public NetFinalStrikeInfo? FinalStrikeInfo;
    public List<NetItemInfo> ItemList = [];
}
