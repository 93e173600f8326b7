using System.Text;
using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Gallery;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Research;
using Varno.Game.Weapons;

namespace Varno.Game.Home;

/// <summary>The mark on a way to a feature: red while something can be claimed there, gold while something else waits.</summary>
public class IconHintChk : Component
{
    public enum HINT_TYPE
    {
        MAIL, RESEARCH, MISSION, FRIEND, PVP_REWARD, GUIDE, OPERATION_EVENT, CHARACTER, GALLERY, EQUIP, CHIP, WEAPON, FSSKILL, RESEARCHALL, STORY, FESTIVAL, COOP, CHALLENGES, STAGES, KILN, NEWS, SEASON_REWARD, PARCEL, ALL,
    }

    public enum HINT_SUB_TYPE { NORMAL, SUGGEST }

    /// <summary>What the server answers when it is asked about events; "1" shows the mark.</summary>
    private sealed class EventReddot { public string result { get; set; } = ""; }

    [TemplateField] public HINT_TYPE hintType = HINT_TYPE.ALL;

    private Image imgHint = null!;
    private HINT_SUB_TYPE currentSubType;
    private bool isChecking;

    protected override void OnCreated() => imgHint = SceneObject.Get<Image>()!;

    protected override void OnEnabled()
    {
        this.Hear<HINT_TYPE>(EventManager.ID.UPDATE_HOMETOP_HINT, OnUpdateHintIcon);
        // What waited may have ended with the day.
        this.Hear(EventManager.ID.CHANGE_DAY, LookAgain);
        OnUpdateHintIcon(hintType);
        // Tests end and free energy comes while the player stays where he is.
        if (hintType is HINT_TYPE.RESEARCH or HINT_TYPE.RESEARCHALL) CallLater(nameof(LookAgain), 1, 1);
    }

    public void LookAgain() => OnUpdateHintIcon(hintType);

    protected override void OnDisabled()
    {
        CancelCalls(nameof(LookAgain));
        isChecking = false;                                // what was asked ends with the mark
    }

    /// <summary>Looks again, when the news concern it.</summary>
    public void OnUpdateHintIcon(HINT_TYPE notifyType)
    {
        if (notifyType != HINT_TYPE.ALL && notifyType != hintType) return;
        if (!IsKnown(hintType)) Show(false);
        else if (hintType == HINT_TYPE.CHARACTER) CheckCharacterEvent();
        else Show(IsWaiting());
        if (hintType == HINT_TYPE.OPERATION_EVENT && IsKnown(hintType)) CheckOperationEvent();
    }

    /// <summary>Nobody who has just begun has to look everywhere at once. A place calls about as soon as Tiri has shown it; those that she leaves to the player follow one after the other, once the first streets are done.</summary>
    public static bool IsKnown(HINT_TYPE type) => Player.GetLV() >= type switch
    {
        HINT_TYPE.MISSION or HINT_TYPE.EQUIP or HINT_TYPE.WEAPON => VarnoConst.OPENRANK_DAILY_MISSION,
        HINT_TYPE.CHARACTER => VarnoConst.OPENRANK_STARUP,
        HINT_TYPE.PARCEL => VarnoConst.OPENRANK_EQUIP,
        // Whoever has friends or has begun a test has been there, and what friends bring is gone tomorrow.
        HINT_TYPE.FRIEND when VarnoCommunityManager.Instance.dicFriend.Count > 0 => 0,
        HINT_TYPE.RESEARCH or HINT_TYPE.RESEARCHALL when Net.researchInfo.listResearchRecord.Count > 0 => 0,
        HINT_TYPE.OPERATION_EVENT => VarnoConst.OPENRANK_STAGE_CORP,
        HINT_TYPE.FRIEND => VarnoConst.OPENRANK_STAGE_CORP + 1,
        HINT_TYPE.RESEARCH or HINT_TYPE.RESEARCHALL => VarnoConst.OPENRANK_STAGE_CORP + 2,
        HINT_TYPE.GALLERY => VarnoConst.OPENRANK_STAGE_CORP + 3,
        HINT_TYPE.NEWS => VarnoConst.OPENRANK_STAGE_CORP + 4,
        HINT_TYPE.GUIDE => VarnoConst.OPENRANK_FS,
        _ => 0,
    };

    private static readonly HINT_TYPE[] OfStages = [HINT_TYPE.STORY, HINT_TYPE.FESTIVAL, HINT_TYPE.COOP, HINT_TYPE.CHALLENGES];

    private bool IsWaiting() => IsWaiting(hintType);

    private bool IsWaiting(HINT_TYPE type) => type switch
    {
        HINT_TYPE.MAIL => MailHelper.Instance.DisplayHint,
        HINT_TYPE.RESEARCH => ResearchHelper.Instance.DisplayHint,
        HINT_TYPE.MISSION => MissionHelper.Instance.DisplayHint || MissionHelper.Instance.DisplayDailySuggest,
        HINT_TYPE.FRIEND => FriendHelper.Instance.OnGetFriendDisplayHint(),
        HINT_TYPE.PVP_REWARD => HintHelper.Instance.DisplayPvpRewardHint,
        HINT_TYPE.SEASON_REWARD => HintHelper.Instance.DisplaySeasonRewardHint,
        HINT_TYPE.GUIDE => HintHelper.Instance.DisplayGuideHint,
        HINT_TYPE.GALLERY => IsShelfWaiting(),
        HINT_TYPE.EQUIP => EquipHelper.Instance.IsAnyWeaponWorthALook() || EquipHelper.Instance.IsAnyChipCanUp() || IsKnown(HINT_TYPE.PARCEL) && HintHelper.Instance.HasParcel,
        HINT_TYPE.CHIP => EquipHelper.Instance.IsAnyChipCanUp(),
        HINT_TYPE.WEAPON => EquipHelper.Instance.IsAnyWeaponWorthALook(),
        HINT_TYPE.PARCEL => HintHelper.Instance.HasParcel,
        HINT_TYPE.FSSKILL => HintHelper.Instance.IsAnyFinalStrikeCanStrengthen(),
        HINT_TYPE.RESEARCHALL => ResearchHelper.Instance.DisplayHint || HintHelper.Instance.IsAnyFinalStrikeCanStrengthen(),
        HINT_TYPE.STORY => MissionHelper.Instance.HasStarPresent(MissionCondition.ScenarioStageStarReached),
        HINT_TYPE.FESTIVAL => MissionHelper.Instance.HasFestivalPrize,
        HINT_TYPE.COOP => MissionHelper.Instance.HasStarPresent(MissionCondition.TeamUpStageStarReached),
        HINT_TYPE.CHALLENGES => MissionHelper.Instance.HasStarPresent(MissionCondition.BossChallengeStageStarReached),
        HINT_TYPE.STAGES => OfStages.Any(IsWaiting),
        HINT_TYPE.KILN => ExtendDataHelper.Instance.HasFreeOpening,
        HINT_TYPE.NEWS => !VarnoGameManager.Instance.isGameNoticeOpen,
        _ => false,
    };

    /// <summary>Nothing can be claimed there: something could become better, or somebody has written.</summary>
    private bool IsSuggestion => hintType switch
    {
        HINT_TYPE.MISSION => !MissionHelper.Instance.DisplayHint,
        HINT_TYPE.FRIEND => !FriendHelper.Instance.RewardDisplayHint,
        HINT_TYPE.RESEARCHALL => !ResearchHelper.Instance.DisplayHint,
        HINT_TYPE.GUIDE or HINT_TYPE.CHARACTER or HINT_TYPE.GALLERY or HINT_TYPE.EQUIP or HINT_TYPE.CHIP or HINT_TYPE.WEAPON or HINT_TYPE.PARCEL or HINT_TYPE.FSSKILL or HINT_TYPE.NEWS => true,
        _ => false,
    };

    private static bool IsShelfWaiting()
    {
        GalleryHelper.Instance.BuildGalleryInfo();
        return GalleryHelper.Instance.DisplayHint;
    }

    private void Show(bool on)
    {
        if (on) SetImage(IsSuggestion ? HINT_SUB_TYPE.SUGGEST : HINT_SUB_TYPE.NORMAL);
        imgHint.Color = on ? Color.White : Color.Clear;
    }

    /// <summary>What can be claimed looks different from a suggestion.</summary>
    public void SetImage(HINT_SUB_TYPE type)
    {
        if (type == currentSubType) return;
        currentSubType = type;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.m_texture_ui_common, type == HINT_SUB_TYPE.SUGGEST ? "UI_Common_notice03" : "UI_Common_notice", sprite =>
        {
            if (sprite is not null && Exists(imgHint) && type == currentSubType) imgHint.Sprite = sprite;
        });
    }

    /// <summary>Upgrades of heroes are worked out over several frames.</summary>
    public void CheckCharacterEvent()
    {
        Show(false);
        StartRoutine(Watch());

        IEnumerator<Wait?> Watch()
        {
            while (true)
            {
                bool goesOn = CharacterHelper.Instance.IsUpgradeChecking();
                Show(CharacterHelper.Instance.IsUpgradeAvailable());
                if (!goesOn) yield break;
                yield return null;
            }
        }
    }

    /// <summary>Whether an event waits only the server knows.</summary>
    public void CheckOperationEvent()
    {
        if (isChecking) return;
        isChecking = true;
        StartRoutine(Ask());

        IEnumerator<Wait?> Ask()
        {
            using WebRequest www = Web.Get(ServerConfig.Instance.GetEventReddotUrl());
            while (!www.IsDone) yield return Wait.EndOfFrame;
            Show(www.Outcome == WebOutcome.Ok && JsonHelper.TryDeserialize(Encoding.UTF8.GetString(www.Body ?? []), out EventReddot? answer) && answer.result == "1");
            isChecking = false;
        }
    }
}

/// <summary>Shows its object while an event grants a bonus: any at all, or one for a kind of stage. It looks again whenever the home screen does.</summary>
public sealed class IconEventChk : Component
{
    [TemplateField] public bool isAny;
    [TemplateField] public StageType chkType;

    protected override void OnCreated()
    {
        this.HearAlways<IconHintChk.HINT_TYPE>(EventManager.ID.UPDATE_HOMETOP_HINT, _ => Look());
        Look();
    }

    private void Look() => SceneObject.IsOn = isAny
        ? ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_BONUS, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Count > 0
        : Tables.IsAnyEventBonusByType(chkType);
}
