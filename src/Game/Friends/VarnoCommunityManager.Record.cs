using System.Text;
using Varno.Game.Heroes;
using Varno.Game.Missions;

namespace Varno.Game.Friends;

/// <summary>What the player lets others see: the summary beside the name, the whole profile, and the values for the rankings.</summary>
public sealed partial class VarnoCommunityManager
{
    private const int Title = 1, ThreeAgainstThreeWins = 300501;

    /// <summary>The profile as it was last published; the player's own page reads it here.</summary>
    public SocketPlayerInfoTmp tmpPlayerInfo;
    public string strPlayerHUDJson = "";

    /// <summary>Publishes the summary.</summary>
    public void UpdatePlayerHUD() => PublishHUD();

    /// <summary>Publishes everything.</summary>
    public void UpdateCommunityPlayerInfo()
    {
        if (PublishHUD() is not { } hud) return;
        tmpPlayerInfo = new()
        {
            PlayerHUD = strPlayerHUDJson, InfoJSON = JsonHelper.Serialize(DescribeStrength()),
            CharJSON = Pack(Net.dicCharacter), WeaponJSON = Pack(Net.dicWeapon), ChipJSON = Pack(Net.dicChip),
            EquipJSON = Pack(Net.dicEquip.Where(e => e.Value.netEquipmentInfo is { Equip: 1 }).ToDictionary()), FinalStrikeJSON = Pack(Net.dicFinalStrike),
            TitleJSON = Pack(OnGetSignData()),
        };
        SocketPlayerInfoTmp p = tmpPlayerInfo;
        Client.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerInfo(
            p.PlayerHUD, p.InfoJSON, p.CharJSON, p.WeaponJSON, p.ChipJSON, p.EquipJSON, p.FinalStrikeJSON, p.TitleJSON));

        var values = new int[(int)RankType.TopMaxCount];
        MissionHelper missions = MissionHelper.Instance;
        values[(int)RankType.TopPower] = hud.m_Power;
        values[(int)RankType.TopLevel] = hud.m_Level;
        values[(int)RankType.TopTrophy] = missions.GetActivityValue(MissionType.Achievement);
        values[(int)RankType.TopThreeByThreeVictor] = missions.GetMissionCounter(ThreeAgainstThreeWins);
        Client.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerRankInfos(values, hud.m_Level, OnGetBestWeaponID(true), 0));
        Save.Setting.SetChatAndSleep();
    }

    /// <summary>Null, and nothing sent, before the login is through.</summary>
    private SocketPlayerHUD? PublishHUD()
    {
        if (!VarnoGameManager.Instance.IsLogin || Net.playerInfo.netPlayerInfo is not { } player) return null;
        GameServerService game = GameServerService.Instance;
        var hud = new SocketPlayerHUD
        {
            m_PlayerId = game.PlayerIdentify, m_Name = player.Nickname, m_IconNumber = player.PortraitID, m_TitleNumber = player.TitleID,
            m_Level = Player.GetLV(), m_Exp = player.Exp, m_ServerID = game.ServiceZoneID, m_Power = Player.GetBattlePower(),
            m_StandbyCharID = player.StandbyChara, m_StandbyCharSkin = Net.dicCharacter.GetValueOrDefault(player.StandbyChara)?.netInfo?.Skin ?? 0,
            m_MainWeaponID = player.MainWeaponID, m_SubWeaponID = player.SubWeaponID,
        };
        strPlayerHUDJson = JsonHelper.Serialize(hud);
        SetPlayerHUD(hud.m_ServerID, hud.m_Name, strPlayerHUDJson);
        SocketHelper.Instance.UpdateHUD(hud.m_PlayerId, hud);
        return hud;
    }

    private static SocketPlayerInfo DescribeStrength()
    {
        PlayerStatus s = StatusHelper.Instance.GetPlayerFinalStatus();
        return new()
        {
            m_HP = s.nHP, m_ATK = s.nATK, m_DEF = s.nDEF, m_HIT = s.nHIT, m_BLK = s.nDOD, m_AVD = s.nLuck,
            m_ZOR_Rate = (s.nZOR + VarnoConst.PLAYER_ZOR_BASE) / 100, m_ZOR_DMG = (s.nZorDmgPercent + VarnoConst.PLAYER_CRIDMG_BASE) / 100 + 100,
            m_ZOR_OFT = s.nReduceZorPercent,
            m_ZOR_DeRate = s.nBlockPercent, m_BLK_DeRate = (s.nBlockDmgPercent + VarnoConst.PLAYER_PARRYDEF_BASE) / 100, m_BLK_OFT = s.nReduceBlockPercent,
        };
    }

    private static string Pack(object value) => Convert.ToBase64String(LZ4Helper.EncodeWithHeader(Encoding.UTF8.GetBytes(JsonHelper.Serialize(value))));

    /// <summary>The titles that the player may wear.</summary>
    public List<int> OnGetSignData() =>
        [.. Data.CUSTOMIZE_TABLE_DICT.Values.Where(c => c.n_TYPE == Title && Net.dicItem.ContainsKey(c.n_GET_VALUE1)).Select(c => c.n_ID)];

    /// <summary>The strongest weapon that the player owns; of equal ones the one in hand.</summary>
    public int OnGetBestWeaponID(bool bUpdateServer)
    {
        int best = Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0, power = GetWeaponPower(best);
        foreach (int weapon in Net.dicWeapon.Keys)
        {
            int other = Tables.GetWeaponTable(weapon) is null ? 0 : GetWeaponPower(weapon);
            if (other > power) (best, power) = (weapon, other);
        }
        if (bUpdateServer) SetPlayerRankInfo(RankType.TopWeapon, power, best);
        return best;
    }

    public int GetWeaponPower(int wid) => StatusHelper.Instance.GetWeaponStatus(wid).nBattlePower;

    public void SetPlayerHUD(int serverId, string name, string info) => Client.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerHUD(serverId, name, info));

    public void SetPlayerRankInfo(RankType rankType, int score, int param) =>
        Client.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerRankInfo((int)rankType, Player.GetLV(), score, param));
}
