using System.Globalization;

namespace Varno.Battle;

/// <summary>Tells other players what happens in the stage, and hears it from them: a channel for each kind of news, and one for each thing of the stage.</summary>
public sealed partial class StageUpdate
{
    private const string Prefix = "STSYNC";
    private const int EnemyActions = 1, PetActions = 5, BulletActions = 6;

    public delegate void OnSyncStageFunc(string sIDKey, int nKey1, string smsg);

    private readonly Dictionary<int, OnSyncStageFunc> _channels = [];

    /// <summary>Whoever listens under a number; things inside others are reached through those.</summary>
    public static void SetSyncStageFunc(string sID, OnSyncStageFunc f)
    {
        if (sID.Length > 0 && !sID.Contains('-') && Running is { } stage) stage._channels[Number(sID)] = f;
    }

    private static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int n) ? n : 0;

    public static void SyncStageObj(int nID, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false) =>
        SyncStageObj(nID.ToString(CultureInfo.InvariantCulture), nKey1, smsg, bNoCheckHost, bNoCheckReConnect);

    /// <summary>Sends it to all others in the room. Only the host may, unless the caller knows better.</summary>
    public static void SyncStageObj(string sIDKey, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false)
    {
        if (!gbIsNetGame || !bNoCheckHost && !bIsHost || !bNoCheckReConnect && bWaitReconnect) return;
        VarnoBattleServerManager.Instance.BroadcastToRoom(string.Create(CultureInfo.InvariantCulture, $"{Prefix},{sIDKey},{nKey1},{smsg}"));
    }

    /// <summary>A text from somebody else in the room. One that can't be read stops no other.</summary>
    public void OnNTSyncStageObj(string action)
    {
        if (!gbIsNetGame || !action.StartsWith(Prefix + ",", StringComparison.Ordinal)) return;
        string[] parts = action.Split(',', 4);
        if (parts.Length == 4 && int.TryParse(parts[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out int key)) OnSyncStageObj(parts[1], key, parts[3]);
        else Log.Warn($"a message of the room can't be read: {action}");
    }

    public void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        int cut = sIDKey.IndexOf('-');
        (string id, string rest) = cut < 0 ? (sIDKey, "") : (sIDKey[..cut], sIDKey[(cut + 1)..]);
        if (id.Length == 0 || !_channels.TryGetValue(Number(id), out OnSyncStageFunc? listener)) return;
        try { listener(rest, nKey1, smsg); }
        catch (Exception e) { Log.Error($"a message for {sIDKey}: {nKey1},{smsg}", e); }
    }

    /// <summary>What a foe does next: the others do it at once, this client when they do.</summary>
    public static void RegisterSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false)
    {
        Send(EnemyActions, sNetSyncID, nSetKey, sOther, bNotCheckHost);
        StageSyncManager.Instance.WaitAvgDelayRun(sNetSyncID, nSetKey, sOther);
    }

    /// <inheritdoc cref="RegisterSendAndRun"/>
    public static void RegisterPetSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false)
    {
        Send(PetActions, sNetSyncID, nSetKey, sOther, bNotCheckHost);
        StageSyncManager.Instance.WaitAvgPetDelayRun(sNetSyncID, nSetKey, sOther);
    }

    /// <inheritdoc cref="RegisterSendAndRun"/>
    public static void RegisterSyncBulletSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false)
    {
        Send(BulletActions, sNetSyncID, nSetKey, sOther, bNotCheckHost);
        StageSyncManager.Instance.WaitAvgBulletDelayRun(sNetSyncID, nSetKey, sOther);
    }

    private static void Send(int channel, string id, int key, string other, bool evenAsGuest)
    {
        if (gbIsNetGame) SyncStageObj(channel, 0, string.Create(CultureInfo.InvariantCulture, $"{id},{key},{other}"), evenAsGuest);
    }

    /// <summary>The channels that every stage has; things of the stage take the numbers after them.</summary>
    private void ReadyChannels()
    {
        (_channels[0], _channels[EnemyActions], _channels[StageEvents]) = (RoomNews.Hit, RoomNews.FoeActs, Events.OnSyncStageEvent);
        (_channels[4], _channels[PetActions], _channels[BulletActions]) = (RoomNews.StatusChanges, RoomNews.PetActs, RoomNews.ShotActs);
    }
}
