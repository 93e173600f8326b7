using System.Globalization;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>How a battle stands, as one line: two games that share it must agree once nothing moves.</summary>
internal static class FightState
{
    public static string Now()
    {
        if (!VarnoSceneManager.HasInstance) return "";
        if (StageResManager.GetStageUpdate() is null) return $"{VarnoSceneManager.Instance.NowScene} {GameServerService.Instance.PlayerIdentify} {GameServerService.Instance.ServiceToken} {VarnoMatchManager.Instance.SelfSealedBattleSetting} {(Owes ? "owes" : "free")}";
        IEnumerable<string> heroes = Fight.Now.Players.OrderBy(p => p.sPlayerID, StringComparer.Ordinal).Select(p => $"{Of(p, p.Legs)},{(p.Hp > 0 ? p.direction : "fallen")}{(p.IsStun ? ",held" : "")}{(p.refRideBaseObj is null ? "" : ",rides")}");
        IEnumerable<string> foes = Fight.Now.Foes.Select(e => e.mEnemy).OfType<EnemyControllerBase>().Where(e => e.Hp > 0).OrderBy(e => e.sNetSerialID, StringComparer.Ordinal).Select(e => Of(e, e.Controller));
        IEnumerable<string> things = Fight.Now.Events.OfType<MapObjEvent>().Where(e => e.Data.mapEvent == (int)MapEventEnum.SWITCH_MEMOBJ).OrderBy(e => e.sSyncID, StringComparer.Ordinal).Select(e => IsSolid(e) ? "here" : "gone");
        return $"{(StageRun.Current.IsHost ? "host" : "guest")}{(IsHeld ? "-held" : "")} {string.Join(' ', heroes)} | {string.Join(' ', foes)} | {string.Join(' ', things)}";
    }

    /// <summary>Something of a battle with others isn't over yet: a line, a room, or a way back.</summary>
    public static bool Owes => CBSocketClient.Instance.Connected()
        || VarnoBattleServerManager.Instance is { IsMultiply: true } or { bWaitConnect: true } or { ListMemberInfo.Count: > 0 }
        || VarnoPlayerLocalData.Instance.SaveData.RecoveryNetGameData.Length > 0;

    /// <summary>He can't play now: the game stands still, or he still has to catch up.</summary>
    private static bool IsHeld => VarnoGameManager.Instance.IsGamePause || StageUpdate.bWaitReconnect || VarnoBattleServerManager.Instance.bIsReConnect || StageUpdate.GetMainPlayerVC() is not { LockInput: false };

    private static bool IsSolid(MapObjEvent thing) => thing.SceneObject.GetAllBelow<BoxCollider2D>().Any(box => box is { IsTrigger: false, ComponentEnabled: true });

    private static string Of(StageObjBase who, Controller2D body) =>
        string.Create(CultureInfo.InvariantCulture, $"{who.sNetSerialID}:{who.Hp}/{who.MaxHp}@{body.LogicPosition.x / 1000f:0.0},{body.LogicPosition.y / 1000f:0.0}");
}
