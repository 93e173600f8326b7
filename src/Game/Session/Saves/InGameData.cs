namespace Varno.Game;

/// <summary>What the game remembers of one player's choices on this device.</summary>
public sealed class InGameData
{
    /// <summary>Stands for a date of birth that nobody has told.</summary>
    public const string Unsaid = "0";

    /// <summary>Where he plays; empty in saves of the first versions.</summary>
    public string Server = "";
    public int BattlePowerMax;
    /// <summary>The area of the story that was last looked at, 0 for none yet.</summary>
    public int LastStageID;
    public int LastStageDifficulty = 1;
    public int HowToGetStageID;
    public int HowToGetStageDifficulty;
    public int CharacterSortType;
    public int CharacterSortStatus = 2;
    public bool CharacterSortDescend = true;
    public int WeaponSortType = 255;
    public int WeaponSortKey = 1;
    public int WeaponSortStatus = 4;
    public bool WeaponSortDescend = true;
    public int ChipSortType = 255;
    public int ChipSortKey = 1;
    public int ChipGetKey = 4;
    public bool ChipSortDescend = true;
    public int RecordSortType = 3;
    public bool RecordMoveChk = true;
    public bool RepeatScenario;
    public int CardSortType = 255;
    public int CardMainSortType = 255;
    public int CardInfoSortType = 255;
    public int CardSortKey = 1;
    public int CardDeploySortKey = 1;
    public int CardMainSortKey = 1;
    public int CardInfoSortKey = 1;
    public bool CardSortDescend = true;
    public bool CardDeploySortDescend = true;
    public bool CardMainSortDescend = true;
    public bool CardInfoSortDescend = true;
    public int CardResetSortType = 255;
    public int CardResetSortKey = 1;
    public int SignSortStatus = 4;
    public int SignSortKey = 4;
    public bool SignSortDescend = true;
    public int FriendChatShowHintTime;
    /// <summary>The player's level when the guide was last read.</summary>
    public int GuideReadLevel;
    /// <summary>When the first errand's crew is back; 0 while nobody is out.</summary>
    public long ErrandBack;
    /// <summary>Looks that the player has seen when he could have had them: they need no mark any more.</summary>
    public HashSet<int> LooksSeen = [];
    public string RecoveryNetGameData = "";
    /// <summary>The day, by its first second, on which the board last opened by itself.</summary>
    public long BoardDay;
    /// <summary>The player's date of birth, such as 20010203.</summary>
    public string Birth = Unsaid;
    /// <summary>The stage that the player is in, until the server has heard how it ended; 0 outside.</summary>
    public int OpenStageID;
    public Setting Setting = new();
    public HashSet<int> hashSignShowNewHint = [], HashBossSweepSelection = [];
    public Dictionary<int, int> DicLoginBonusCounter = [], DicEventStageDifficulties = [];
    /// <summary>By friend: when the talk was last read, since the friend screen was last opened.</summary>
    public Dictionary<string, int> TalksRead = [];
    /// <summary>When the guild's talk was last read.</summary>
    public int GuildTalkRead;
    /// <summary>The guild that the player knows himself in; 0 without one.</summary>
    public int GuildID;
    public Dictionary<int, int> DicSeasonPrepareCharacterIDs = new() { [0] = 1, [1] = 0, [2] = 0 };
}
