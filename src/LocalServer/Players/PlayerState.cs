using System.Text.Json.Serialization;
using Varno.LocalServer.Mosaic;

namespace Varno.LocalServer;

/// <summary>Everything that one player has, as it is kept.</summary>
public sealed class PlayerState
{
    public string Id = "";
    /// <summary>Null until the player has been created.</summary>
    public NetPlayerInfo? Info;
    public Dictionary<int, NetCharacterInfo> Heroes = [];
    public List<NetCharacterSkillInfo> HeroSkills = [];
    public List<NetCharacterSkinInfo> HeroLooks = [];
    public List<NetCharacterDNAInfo> RecipeLines = [];
    public List<NetCharacterDNALinkInfo> RecipeLinks = [];
    public Dictionary<int, NetWeaponInfo> Weapons = [];
    public List<NetWeaponExpertInfo> WeaponPractice = [];
    public List<NetWeaponSkillInfo> WeaponSkills = [];
    /// <summary>What the last slot of weapons holds, and what waits for the player's word.</summary>
    public List<NetWeaponLiRKSkillInfo> DrawnSkills = [];
    public Dictionary<int, NetFinalStrikeInfo> Moonstrikes = [];
    public Dictionary<int, NetItemInfo> Items = [];
    public Dictionary<int, NetChipInfo> Chips = [];
    /// <summary>Cards and pieces of gear have numbers of their own, which are never given twice.</summary>
    public Dictionary<int, NetCardInfo> Cards = [];
    public List<NetCharacterCardSlotInfo> CardPlaces = [];
    public List<NetCardDeployInfo> Decks = [];
    public List<NetCardDeployNameInfo> DeckNames = [];
    /// <summary>What cards have entered into the Shelf.</summary>
    public List<NetGalleryMainIdInfo> CardGallery = [];
    public Dictionary<int, NetEquipmentInfo> Gear = [];
    public int LastCard, LastGear;
    /// <summary>How far each part of the body has been hammered.</summary>
    public Dictionary<int, NetPlayerEquipInfo> GearParts = Enumerable.Range(1, 6).ToDictionary(part => part, part => new NetPlayerEquipInfo { Slot = (sbyte)part });
    /// <summary>Whether the player knows what hammering brings: from the first login on, or by letter if it had brought something else.</summary>
    public bool KnowsHammering;
    /// <summary>The places of the Weapon Rack that are open.</summary>
    public Dictionary<int, NetBenchInfo> Rack = [];
    public Dictionary<int, NetStageInfo> Stages = [];
    public List<NetStageSecretInfo> Secrets = [];
    /// <summary>What bosses of the Hot Stairs have left on floors that aren't cleared yet.</summary>
    public List<NetTowerBossInfo> TowerBosses = [];
    /// <summary>The player's best times in this week's Candle Run; null before the first.</summary>
    public CandleRun? CandleRun;
    /// <summary>Null while the player is in no stage.</summary>
    public OpenRun? Run;
    public Dictionary<int, NetMissionInfo> Missions = [];
    public Dictionary<int, NetMissionProgressInfo> Counters = [];
    public Dictionary<int, NetChargeInfo> Charges = [];
    /// <summary>What was bought of each row of the shop, and the services that run.</summary>
    public Dictionary<int, NetShopRecord> Bought = [];
    public Dictionary<int, NetPlayerServiceInfo> Services = [];
    public List<NetMailInfo> Mails = [], KeptMails = [];
    public List<int> Tutorials = [];
    public HashSet<int> LessonGifts = [];
    public int LastMail;
    /// <summary>The operators' letters that have come, with their words for as long as they are kept.</summary>
    public Dictionary<int, List<NetExtraSystemContext>> Letters = [];
    /// <summary>The codes that the player has used.</summary>
    public HashSet<string> GiftCodes = [];
    /// <summary>By event: when the one began for which the player has had a present on its page.</summary>
    public Dictionary<int, int> FestivalPresents = [];
    /// <summary>The friends whose gifts were taken today, and those who were sent one.</summary>
    public List<string> GiftsTaken = [], GiftsSent = [];
    public List<NetGalleryInfo> Gallery = [];
    public List<NetGalleryExpInfo> GalleryExp = [];
    /// <summary>The tables of the Lab; the first one comes with the workshop.</summary>
    public Dictionary<int, NetResearchInfo> Benches = new() { [1] = new() { Slot = 1 } };
    public Dictionary<int, NetResearchRecord> Tests = [];
    public Dictionary<int, NetFreeResearchInfo> FreeTests = [];
    /// <summary>What came out of the kiln, by its buttons, and how full the wheels' gauges are.</summary>
    public Dictionary<int, NetGachaEventRecord> Openings = [];
    public Dictionary<int, NetGachaGuaranteeRecord> WheelGauges = [];
    /// <summary>The box that the player is at in each festival, and what is gone from it.</summary>
    public Dictionary<int, NetBoxGachaStatus> Boxes = [];
    public List<NetBoxGachaRecord> BoxDraws = [];
    public GlazeRun Glazes = new();
    /// <summary>Null until a crew is sent out; it stays when its floor has been swept.</summary>
    public MosaicRun? Mosaic;
    /// <summary>Null until the player looks at this week's one.</summary>
    public HillRun? Hill;
    public FrontRun? Fronts;
    public RushRun? Rush;
    public SparringState Sparring = new();
    /// <summary>When the player last left a guild, and the rank of the present one up to which the player has seen its rise.</summary>
    public long LeftGuild;
    public int GuildRankRead;
    /// <summary>What the player's heroes may do for the guild, and how often friends have helped with it today.</summary>
    public List<NetWantedInfo> Errands = [];
    public int ErrandHelps;
    /// <summary>The last one that the player has taken part in.</summary>
    public Guilds.SiegeRun? Siege;
    /// <summary>
    /// What has ended for the player in this call: an event, the time that tells it from others of its kind, and what the player did there.
    /// It is kept apart, since the places and prizes of those who come later hang on it.
    /// </summary>
    [JsonIgnore]
    public List<(string Event, long Time, object Run)> Ended = [];
    /// <summary>Up to which time the daily things of each service were sent.</summary>
    public Dictionary<int, long> Served = [];
    /// <summary>When the player last called, in seconds since 1970: it tells which days, weeks and months have begun since.</summary>
    public long LastCall;
    /// <summary>The same before the clock lost its day; 0 while it knows it.</summary>
    public long LastRightCall;

    /// <summary>The week in which the player has called last begins so many seconds later, at this time.</summary>
    public void BeginWeekLater(long week, int later)
    {
        LastCall = week;
        Redate(had => had >= week - later ? Math.Max(had, (int)week) : had);
        if (Hill?.Since >= week - later) Hill.Since += later;
        if (Fronts?.Since >= week - later) Fronts.Since += later;
        if (Rush?.Since >= week - later) Rush.Since += later;
        if (Siege?.Since >= week - later) Siege.Since += later;
        if (CandleRun?.Since >= week - later) CandleRun.Since += later;
    }

    /// <summary>Changes when the player last had each thing that there is again after a day, a week or a month.</summary>
    public void Redate(Func<int, int> change)
    {
        foreach (NetChargeInfo refill in Charges.Values) refill.LastChargeTime = change(refill.LastChargeTime);
        foreach (NetShopRecord bought in Bought.Values) bought.LastShopTime = change(bought.LastShopTime);
        foreach (NetGachaEventRecord opened in Openings.Values) opened.LastDrawTime = change(opened.LastDrawTime);
        foreach (NetFreeResearchInfo tea in FreeTests.Values) tea.LastRetrieveTime = change(tea.LastRetrieveTime);
        foreach (NetResearchRecord test in Tests.Values) test.LastReseachTime = change(test.LastReseachTime);
    }

    /// <summary>What is left of a player who wants to be forgotten: others climb, race and are paid by what everybody has done.</summary>
    public PlayerState Remains() => new()
    {
        Id = Id, LastCall = LastCall, Ended = Ended, Counters = Counters, Hill = Hill, Fronts = Fronts, Rush = Rush, Siege = Siege, CandleRun = CandleRun, Glazes = Glazes, Sparring = new() { Seasons = Sparring.Seasons },
    };
}

/// <summary>What a player has run by candlelight in a week.</summary>
public sealed class CandleRun : NetTAStageInfo
{
    /// <summary>When the week began, and the first run that counts, in seconds since 1970.</summary>
    public int Since, First;
    /// <summary>The player's level at that time.</summary>
    public int Level;
}

/// <summary>How long somebody has been looking for the best glazes.</summary>
public sealed class GlazeRun
{
    /// <summary>The first mixture, in seconds since 1970; 0 before it.</summary>
    public long Since;
    /// <summary>The seconds that it took to find them all; 0 while one is missing.</summary>
    public int Taken;
    /// <summary>When the month of the game began.</summary>
    public int Month;
}
