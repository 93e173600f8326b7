using System.Text.Json;
using System.Text.Json.Nodes;

namespace Varno.Game;

/// <summary>Asks the game server for everything the player does, and keeps what it answers: the client's copy of all that the player has.</summary>
public sealed partial class PlayerNetManager : ManagedSingleton<PlayerNetManager>
{
    public AccountInfo AccountInfo = new();
    public PlayerInfo playerInfo = new();

    public readonly Better.Dictionary<int, CharacterInfo> dicCharacter = [];
    public readonly Better.Dictionary<int, WeaponInfo> dicWeapon = [];
    public readonly Better.Dictionary<int, EquipInfo> dicEquip = [];
    public readonly Better.Dictionary<EquipPartType, EquipEnhanceInfo> dicEquipEnhance = [];
    public readonly Better.Dictionary<int, StageInfo> dicStage = [];
    public readonly MultiMap<int, NetTowerBossInfo> mmapTowerBossInfoMap = new();
    public readonly Better.Dictionary<int, ItemInfo> dicItem = [];
    public readonly Better.Dictionary<int, ChipInfo> dicChip = [];
    public GalleryInfo galleryInfo = new();
    public readonly Better.Dictionary<int, GachaInfo> dicGacha = [];
    public readonly Better.Dictionary<int, int> dicGachaGuaranteeRecord = [];
    public readonly MultiMap<MultiPlayGachaType, NetMultiPlayerGachaInfo> mmapMultiPlayGachaRecord = new();
    public readonly Better.Dictionary<int, GachaSwitchInfo> dicGachaSwitchInfo = [];
    public readonly Better.Dictionary<int, ShopInfo> dicShop = [];
    public readonly Better.Dictionary<int, FinalStrikeInfo> dicFinalStrike = [];
    public readonly Dictionary<int, MailInfo> dicMail = [], dicReservedMail = [];
    public readonly Dictionary<int, Dictionary<Language, SystemContext>> dicSystemContext = [];
    public readonly Dictionary<int, MissionInfo> dicMission = [];
    public readonly Dictionary<int, MissionProgress> dicMissionProgress = [];
    public ResearchInfo researchInfo = new();
    public List<int> TutorialList = [];
    public readonly Dictionary<int, ChargeInfo> dicCharge = [];
    public readonly Dictionary<int, ServiceInfo> dicService = [];
    public readonly MultiMap<int, NetCharacterSkinInfo> mmapSkin = new();
    public readonly Dictionary<int, EventExInfo> dicEventEx = [];
    public readonly Dictionary<int, GachaEventExInfo> dicGachaEventEx = [];
    public readonly Dictionary<int, GachaExInfo> dicGachaEx = [];
    public readonly Dictionary<int, ShopExInfo> dicShopEx = [];
    public readonly Dictionary<int, ItemExInfo> dicItemEx = [];
    public readonly Dictionary<int, BoxGachaStatus> dicBoxGachaStatus = [];
    public readonly Dictionary<int, BenchInfo> dicBenchWeaponInfo = [];
    public readonly Dictionary<int, BossRushInfo> dicBossRushInfo = [];
    public readonly Better.Dictionary<int, CardInfo> dicCard = [];
    public readonly Dictionary<int, Dictionary<int, NetCharacterCardSlotInfo>> dicCharacterCardSlotInfo = [];
    public readonly Dictionary<int, BannerExInfo> dicBannerEx = [];
    /// <summary>The tables to which rows may come beside the design data.</summary>
    public readonly IReadOnlyCollection<string> listAllowExTable =
        [nameof(SHOP_TABLE), nameof(BANNER_TABLE), nameof(HOWTOGET_TABLE), nameof(GACHALIST_TABLE), nameof(GACHA_TABLE), nameof(ITEM_TABLE), nameof(EVENT_TABLE), nameof(MISSION_TABLE)];
    public readonly Dictionary<int, Dictionary<int, NetCardDeployInfo>> dicCardDeployInfo = [];
    public readonly Dictionary<int, string> dicCardDeployNameInfo = [];

    public int nRaidBossScore, nTWSuppressScore, nTWLightningScore, nTWCrusadeScore, nTotalFSLv;
    public bool bIsAnyFinalStrikeCanStrengthen;

    /// <summary>What duels have brought since the game began. A new day may bring coppers with the same answer.</summary>
    public int DuelCoppers { get; private set; }

    private string countryCode = "";

    /// <summary>Table rows that came with the login, one text after the other.</summary>
    public string RawExtData { get; private set; } = "";
    public GameServerService? WebService { get; private set; }

    /// <summary>Where the account lives, as the device told it.</summary>
    public string CountryCode
    {
        get
        {
            if (countryCode.Length > 0 || Save.CountryInfo is not { Length: > 0 } saved) return countryCode;
            try { countryCode = (string?)JsonNode.Parse(saved)?["countryCode"] ?? ""; }
            catch (Exception e) when (e is JsonException or InvalidOperationException) { Log.Warn("the saved country can't be read"); }
            return countryCode;
        }
    }

    public void SetupWebService() => WebService = GameServerService.Instance;

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Forgets everything that belongs to one login.</summary>
    public override void Reset()
    {
        playerInfo = new();
        galleryInfo = new();
        researchInfo = new();
        RawExtData = "";
        Clear(dicCharacter, dicWeapon, dicEquip, dicEquipEnhance, dicStage, dicItem, dicChip, dicGacha, dicGachaGuaranteeRecord, dicShop, dicFinalStrike, dicMail,
            dicReservedMail, dicSystemContext, dicMission, dicMissionProgress, dicCharge, dicService, dicGachaEx, dicGachaEventEx, dicEventEx, dicShopEx, dicItemEx,
            dicBoxGachaStatus, dicBenchWeaponInfo, dicBossRushInfo, dicBannerEx, dicCard, dicCharacterCardSlotInfo, dicCardDeployInfo, dicCardDeployNameInfo);
        mmapTowerBossInfoMap.Clear();
        mmapMultiPlayGachaRecord.Clear();
        mmapSkin.Clear();
        TutorialList.Clear();
    }

    private GameServerService Service => WebService ?? throw new InvalidOperationException("the game server's service is not set up");

    /// <summary>Sends a request to the game server; nothing on the screen can be pressed until it is over.</summary>
    /// <param name="answered">Hears of the answer once the server has done what was asked. What it tells about the player is in the cache by then.</param>
    /// <param name="refused">Hears of an answer that says no; without it the player is told. Most refusals never come here: the server has its words for them, and the player has read them.</param>
    /// <param name="completed">Runs at every end, also when nothing came; true when the server has done what was asked.</param>
    public void Send<TAnswer>(VarnoGameRequest<TAnswer> request, Action<TAnswer>? answered = null, Action<TAnswer>? refused = null, Action<bool>? completed = null) where TAnswer : VarnoGameResponse
    {
        bool done = false;
        Service.SendRequest<TAnswer>(request, answer =>
        {
            done = answer.IsAccepted;
            if (done)
            {
                // The pay of a duel comes with whatever the player asks for next, and may be worth a level. While he logs in nobody knows yet which he had.
                Action<VarnoGameResponse>? paid = answer.LatePlayer is null || playerInfo.netPlayerInfo is null ? null : VarnoGameManager.Instance.NoticeLevel<VarnoGameResponse>(null);
                Cache.Take(answer);
                DuelCoppers += answer.LateRewards?.RewardList.Where(thing => (thing.RewardType, thing.RewardID) == ((sbyte)RewardType.Item, VarnoConst.ITEMID_MONEY)).Sum(thing => thing.Amount) ?? 0;
                paid?.Invoke(answer);
                answered?.Invoke(answer);
                TellOfBox();
            }
            else if (refused is not null) refused(answer);
            else VarnoGameManager.Instance.ShowErrorMsg(answer.Code, false);
        }, completed: _ => completed?.Invoke(done));
    }
}
