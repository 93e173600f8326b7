namespace Varno.Shared;

public class MessageStruct : NetData
{
    public string NickName = "";
    public int EmotionPkgID = -1;
    public int EmotionIconID = -1;
    public string RichText = "";
}

public class SocketPlayerHUD : NetData
{
    public string m_PlayerId = "";
    public string m_Name = "";
    public string m_IconUrl = "";
    public int m_IconNumber;
    public int m_Frame;
    public int m_Level;
    public int m_Exp;
    public int m_ServerID;
    public int m_Power;
    public int m_GuildID;
    public string m_GuildName = "";
    public int m_StandbyCharID = 1;
    public int m_MainWeaponID;
    public int m_SubWeaponID;
    public int m_BastWeaponID;
    public int m_StandbyCharSkin;
    public int m_TitleNumber;
}

public class SocketPlayerInfo : NetData
{
    public int m_HP;
    public int m_ATK;
    public int m_DEF;
    public int m_HIT;
    public int m_BLK;
    public int m_AVD;
    public int m_ZOR_Rate;
    public int m_ZOR_DMG;
    public int m_ZOR_OFT;
    public int m_ZOR_DeRate;
    public int m_BLK_DeRate;
    public int m_BLK_OFT;
    public string m_CharJSON = "";
    public string m_WeaponJSON = "";
    public string m_ChipJSON = "";
    public string m_EquipJSON = "";
    public string m_FinalStrikeJSON = "";
    public string m_Arena = "";
    public string m_PVE = "";
    public string m_Achievement = "";
    public string m_TitleJSON = "";
}

/// <summary>A player's whole public profile: the texts that a player uploads and that others get.</summary>
public struct SocketPlayerInfoTmp
{
    /// <summary>JSON of <see cref="SocketPlayerHUD"/> and of <see cref="SocketPlayerInfo"/>.</summary>
    public string PlayerHUD, InfoJSON;
    /// <summary>Packed JSON of what the player owns.</summary>
    public string CharJSON, WeaponJSON, ChipJSON, EquipJSON, FinalStrikeJSON, TitleJSON;
}

public class NetPlayerJoinMessageInfo : NetData
{
    public string PlayerID = "";
    public string Message = "";
}

/// <summary>An invitation to a battle room. Who asks says the server.</summary>
public sealed class BattleInviteInfo
{
    public string Inviter = "", InviterName = "", RoomId = "";
    public int StageId;
}
