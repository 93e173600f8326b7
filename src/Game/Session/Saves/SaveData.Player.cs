using System.Text.Json.Serialization;

namespace Varno.Game;

/// <summary>The choices of whoever is logged in; without a player the usual ones, which are not kept.</summary>
public sealed partial class SaveData
{
    [JsonIgnore]
    public Setting DefaultSetting = new();

    /// <summary>The record of a player, made when it is missing; none without an id.</summary>
    public InGameData? TryGetInGameData(string? playerId) => string.IsNullOrEmpty(playerId) ? null : DictInGameData.Value(playerId);

    /// <summary>He plays from now on. Tells whether he is new here. All servers count their players from 1: what is known of the same number elsewhere waits until that one plays again.</summary>
    public bool Play(string playerId)
    {
        if (DictInGameData.GetValueOrDefault(playerId) is { Server.Length: > 0 } other && other.Server != Publisher.Server)
        {
            DictInGameData.Remove(playerId);
            DictInGameData[$"{playerId}@{other.Server}"] = other;
        }
        if (DictInGameData.Remove($"{playerId}@{Publisher.Server}", out InGameData? back)) DictInGameData[playerId] = back;
        bool isNew = !DictInGameData.ContainsKey(playerId);
        CurrentPlayerID = playerId;
        Own.Server = Publisher.Server;
        return isNew;
    }

    private InGameData Mine => TryGetInGameData(CurrentPlayerID) ?? new() { Setting = DefaultSetting };
    private InGameData Own => DictInGameData.Value(CurrentPlayerID);

    public int BattlePowerMax { get => Mine.BattlePowerMax; set => Own.BattlePowerMax = value; }
    public int LastSelectedStageID { get => Mine.LastStageID; set => Own.LastStageID = value; }
    public int LastSelectedStageDifficulty { get => Mine.LastStageDifficulty; set => Own.LastStageDifficulty = value; }
    public int HowToGetStageID { get => Mine.HowToGetStageID; set => Own.HowToGetStageID = value; }
    public int HowToGetStageDifficulty { get => Mine.HowToGetStageDifficulty; set => Own.HowToGetStageDifficulty = value; }
    public int LastCharacterUISortType { get => Mine.CharacterSortType; set => Own.CharacterSortType = value; }
    public int LastCharacterUISortStatus { get => Mine.CharacterSortStatus; set => Own.CharacterSortStatus = value; }
    public bool LastCharacterUISortDescend { get => Mine.CharacterSortDescend; set => Own.CharacterSortDescend = value; }
    public int LastWeaponSortType { get => Mine.WeaponSortType; set => Own.WeaponSortType = value; }
    public int LastWeaponSortKey { get => Mine.WeaponSortKey; set => Own.WeaponSortKey = value; }
    public int LastWeaponSortStatus { get => Mine.WeaponSortStatus; set => Own.WeaponSortStatus = value; }
    public bool LastWeaponSortDescend { get => Mine.WeaponSortDescend; set => Own.WeaponSortDescend = value; }
    public int LastChipSortType { get => Mine.ChipSortType; set => Own.ChipSortType = value; }
    public int LastChipSortKey { get => Mine.ChipSortKey; set => Own.ChipSortKey = value; }
    public int LastChipGetKey { get => Mine.ChipGetKey; set => Own.ChipGetKey = value; }
    public bool LastChipSortDescend { get => Mine.ChipSortDescend; set => Own.ChipSortDescend = value; }
    public int LastRecordSortType { get => Mine.RecordSortType; set => Own.RecordSortType = value; }
    public bool LastRecordMoveChk { get => Mine.RecordMoveChk; set => Own.RecordMoveChk = value; }
    public bool LastRepeatScenario { get => Mine.RepeatScenario; set => Own.RepeatScenario = value; }
    public int LastCardSortType { get => Mine.CardSortType; set => Own.CardSortType = value; }
    public int LastCardMainSortType { get => Mine.CardMainSortType; set => Own.CardMainSortType = value; }
    public int LastCardInfoSortType { get => Mine.CardInfoSortType; set => Own.CardInfoSortType = value; }
    public int LastCardSortKey { get => Mine.CardSortKey; set => Own.CardSortKey = value; }
    public int LastCardDeploySortKey { get => Mine.CardDeploySortKey; set => Own.CardDeploySortKey = value; }
    public int LastCardMainSortKey { get => Mine.CardMainSortKey; set => Own.CardMainSortKey = value; }
    public int LastCardInfoSortKey { get => Mine.CardInfoSortKey; set => Own.CardInfoSortKey = value; }
    public bool LastCardSortDescend { get => Mine.CardSortDescend; set => Own.CardSortDescend = value; }
    public bool LastCardDeploySortDescend { get => Mine.CardDeploySortDescend; set => Own.CardDeploySortDescend = value; }
    public bool LastCardMainSortDescend { get => Mine.CardMainSortDescend; set => Own.CardMainSortDescend = value; }
    public bool LastCardInfoSortDescend { get => Mine.CardInfoSortDescend; set => Own.CardInfoSortDescend = value; }
    public int LastCardResetSortType { get => Mine.CardResetSortType; set => Own.CardResetSortType = value; }
    public int LastCardResetSortKey { get => Mine.CardResetSortKey; set => Own.CardResetSortKey = value; }
    public int LastSignSortStatus { get => Mine.SignSortStatus; set => Own.SignSortStatus = value; }
    public int LastSignSortKey { get => Mine.SignSortKey; set => Own.SignSortKey = value; }
    public bool LastSignSortDescend { get => Mine.SignSortDescend; set => Own.SignSortDescend = value; }
    public int FriendChatShowHintTime { get => Mine.FriendChatShowHintTime; set => Own.FriendChatShowHintTime = value; }
    public int GuideReadLevel { get => Mine.GuideReadLevel; set => Own.GuideReadLevel = value; }
    public long ErrandBack { get => Mine.ErrandBack; set => Own.ErrandBack = value; }
    public HashSet<int> LooksSeen { get => Mine.LooksSeen; set => Own.LooksSeen = value; }
    public Dictionary<string, int> TalksRead { get => Mine.TalksRead; set => Own.TalksRead = value; }
    public int GuildTalkRead { get => Mine.GuildTalkRead; set => Own.GuildTalkRead = value; }
    public int GuildID { get => Mine.GuildID; set => Own.GuildID = value; }
    public string RecoveryNetGameData { get => Mine.RecoveryNetGameData; set => Own.RecoveryNetGameData = value; }
    public long BoardDay { get => Mine.BoardDay; set => Own.BoardDay = value; }
    public string Birth { get => Mine.Birth; set => Own.Birth = value; }
    public int OpenStageID { get => Mine.OpenStageID; set => Own.OpenStageID = value; }
    public Setting Setting { get => Mine.Setting; set => Own.Setting = value; }
    public HashSet<int> HashSignShowNewHint { get => Mine.hashSignShowNewHint; set => Own.hashSignShowNewHint = value; }
    public HashSet<int> HashBossSweepSelection { get => Mine.HashBossSweepSelection; set => Own.HashBossSweepSelection = value; }
    public Dictionary<int, int> DicLoginBonusCounter { get => Mine.DicLoginBonusCounter; set => Own.DicLoginBonusCounter = value; }
    public Dictionary<int, int> DicSeasonPrepareCharacterIDs { get => Mine.DicSeasonPrepareCharacterIDs; set => Own.DicSeasonPrepareCharacterIDs = value; }
    public Dictionary<int, int> DicEventStageDifficulties { get => Mine.DicEventStageDifficulties; set => Own.DicEventStageDifficulties = value; }
}
