using Varno.Game.Missions;

namespace Varno.Game.Events;

/// <summary>The page of an event; it finds what is open by itself.</summary>
public interface IEventScreen : IFeatureScreen;

/// <summary>The page that tells where an event's item drops.</summary>
public interface IDropEventScreen { void Setup(List<EVENT_TABLE> events); }

/// <summary>The missions, opened at a page.</summary>
public interface IMissionScreen { void Setup(MissionType type, MissionHelper.MissionStatus status, MissionSubType subType); }

/// <summary>Shows that the player has reached a new level.</summary>
public interface ILvupScreen { void Play(); }

/// <summary>Shows that the battle power has risen.</summary>
public interface IPowerupScreen { void Play(int power, int rise); }

/// <summary>The choice before a battle, which waits for its figure.</summary>
public interface IGoCheckScreen
{
    void Setup(STAGE_TABLE stage, StageMode mode);
    /// <summary>How many times the stage's energy goes into it.</summary>
    void SetEPRatio(int ratio);
    void RenderTextureCB(SceneObject? template);
}

/// <summary>An event page that shows rankings.</summary>
public interface IRankedEventScreen : IEventScreen
{
    void UpdateSelfEventRankingInfo(EventRankingInfo? own);
}

/// <summary>The Walking Hill.</summary>
public interface IRaidBossScreen : IRankedEventScreen
{
    void UpdateRBPlayerInfo(NetRBPlayerInfo? player);
    void UpdateRetrieveRaidBossInfoRes(RetrieveRaidBossInfoRes res);
    void UpdateRetrieveRaidBossEventRankingRes(List<EventRankingInfo> ranking);
}

/// <summary>The Three Fronts.</summary>
public interface ITotalWarScreen : IRankedEventScreen
{
    void UpdateRetrieveTotalWarInfoRes(RetrieveTotalWarInfoRes res);
    void UpdateRetrieveTotalWarRankingRes(List<EventRankingInfo> ranking);
    void TotalWarRecordReplaceResCB(TotalWarRecordReplaceRes res);
}
