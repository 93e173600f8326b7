using System.Globalization;

namespace Varno.Battle;

/// <summary>Tells other players what happens in the stage, and hears it from them: a channel for each kind of news, and one for each thing of the stage.</summary>
public sealed partial class StageUpdate
{
    private const string Prefix = "STSYNC";
    private const int Hits = 0, EnemyActions = 1, StageWords = 3, FighterWords = 4, PetActions = 5, BulletActions = 6;
    /// <summary>What may wait for the stage to begin, in letters.</summary>
    private const int MostEarly = 16 << 20;

    public delegate void OnSyncStageFunc(string sIDKey, int nKey1, string smsg);

    private readonly Dictionary<int, OnSyncStageFunc> _channels = [];

    private readonly List<(string Text, string Speaker)> _early = [];
    private int _earlyLength;
    private double _rejectsAgain;

    /// <summary>Who has said what is heard now; none for what this client says itself.</summary>
    internal static string? Speaker { get; private set; }
    /// <summary>It comes from the player who leads.</summary>
    internal static bool IsHostSpeaking => Speaker is null || Speaker == Room.sHostPlayerID;

    /// <summary>Everybody speaks for his own hero. For one whose player is away, who leads does.</summary>
    internal static bool SpeaksFor(VarnoCharacter hero) =>
        Speaker is null || Speaker == hero.sPlayerID || IsHostSpeaking && !hero.IsLocalPlayer && !(Room.HasPlayer(hero.sPlayerID) && Room.CheckPlayerIsInGame(hero.sPlayerID));

    /// <summary>What foes do to that hero is worked out here: he is this player's own, or the host's to look after.</summary>
    public static bool AnswersFor(VarnoCharacter hero) => !gbIsNetGame || hero.sPlayerID == GameServerService.Instance.PlayerIdentify || bIsHost && hero.IsLeftAlone;

    public static void SyncStageObj(int nID, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false) =>
        SyncStageObj(nID.ToString(CultureInfo.InvariantCulture), nKey1, smsg, bNoCheckHost, bNoCheckReConnect);

    /// <summary>Tells all others in the room something. Only the host may, unless the caller knows better.</summary>
    internal static void Tell(StageWord word, string text, bool evenAsGuest = false, bool evenWhileAway = false) => SyncStageObj(StageWords, (int)word, text, evenAsGuest, evenWhileAway);
    /// <inheritdoc cref="Tell(StageWord, string, bool, bool)"/>
    internal static void Tell(FighterWord word, string text, bool evenAsGuest = false) => SyncStageObj(FighterWords, (int)word, text, evenAsGuest);
    /// <summary>Tells them of a hit.</summary>
    internal static void Tell(BulletBase.DmgStack hit) => SyncStageObj(Hits, 0, JsonHelper.Serialize(hit), true);

    /// <summary>Sends it to all others in the room. Only the host may, unless the caller knows better.</summary>
    public static void SyncStageObj(string sIDKey, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false)
    {
        if (!gbIsNetGame || !bNoCheckHost && !bIsHost || !bNoCheckReConnect && bWaitReconnect) return;
        VarnoBattleServerManager.Instance.BroadcastToRoom(string.Create(CultureInfo.InvariantCulture, $"{Prefix},{sIDKey},{nKey1},{smsg}"));
    }

    /// <summary>A text from somebody else in the room. What comes before the stage plays here waits for that; whoever has to catch up is told everything anyway.</summary>
    public void OnNTSyncStageObj(string action, string speaker)
    {
        if (!gbIsNetGame || !action.StartsWith(Prefix + ",", StringComparison.Ordinal)) return;
        HearEarly();
        if (gbStageReady || _hasBegun && IsEnd && IsHeardLate(action.Split(',', 3)[1])) Hear(action, speaker);
        else if (!IsEnd && !Room.bIsReConnect && _earlyLength < MostEarly)
        {
            _early.Add((action, speaker));
            _earlyLength += action.Length;
        }
    }

    /// <summary>What is over still hears and answers what concerns the battle as a whole, and who has won a flag in the last moment.</summary>
    private static bool IsHeardLate(string channel) =>
        channel == StageWords.ToString(CultureInfo.InvariantCulture) || IsFlagFight && Fight.Now.Things.ContainsKey(channel);

    private void HearEarly()
    {
        if (_early.Count == 0 || !gbStageReady) return;
        (string Text, string Speaker)[] all = [.. _early];
        _early.Clear();
        foreach ((string text, string speaker) in all) Hear(text, speaker);
    }

    private void Hear(string action, string speaker)
    {
        string[] parts = action.Split(',', 4);
        if (parts.Length != 4 || !int.TryParse(parts[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out int key))
        {
            Reject(action, new FormatException("nobody can read that"));
            return;
        }
        Speaker = speaker;
        try { OnSyncStageObj(parts[1], key, parts[3]); }
        finally { Speaker = null; }
    }

    /// <summary>News for one channel, or for one thing of the stage. One that can't be read stops no other; what only the host decides counts from nobody else.</summary>
    public void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        try
        {
            if (int.TryParse(sIDKey, CultureInfo.InvariantCulture, out int channel) && _channels.TryGetValue(channel, out OnSyncStageFunc? listener)) listener(sIDKey, nKey1, smsg);
            else if (Fight.Now.Things.TryGetValue(sIDKey, out StageSLBase? thing) && Exists(thing) && (IsHostSpeaking || thing.IsForAll(nKey1))) thing.OnSyncStageObj(sIDKey, nKey1, smsg);
        }
        catch (Exception e) { Reject($"{sIDKey},{nKey1},{smsg}", e); }
    }

    /// <summary>Says that news can't be used, in so few words that nobody fills the log with them.</summary>
    internal void Reject(string news, Exception why)
    {
        const int Shown = 100, Longest = 3000;
        if (GameTime.RealNow < _rejectsAgain) return;
        _rejectsAgain = GameTime.RealNow + 1;
        // What can't be read may be quoted there, too.
        string told = $"news of the room: {news[..Math.Min(news.Length, Shown)]}: {why}";
        Log.Error(told[..Math.Min(told.Length, Longest)]);
    }

    /// <summary>What a foe does next: the others do it at once, this client when they do.</summary>
    public static void RegisterSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false)
    {
        Send(EnemyActions, sNetSyncID, nSetKey, sOther, bNotCheckHost);
        StageSyncManager.Instance.WaitAvgDelayRun(sNetSyncID, nSetKey, sOther);
    }

    /// <summary>Tells the others what a companion does. Here it has done it already.</summary>
    internal static void SendPetAction(string pet, int key, string text) => Send(PetActions, pet, key, text, evenAsGuest: true);

    /// <summary>The same for a shot.</summary>
    internal static void SendShotAction(string shot, int key, string text) => Send(BulletActions, shot, key, text, evenAsGuest: true);

    private static void Send(int channel, string id, int key, string other, bool evenAsGuest)
    {
        if (gbIsNetGame) SyncStageObj(channel, 0, string.Create(CultureInfo.InvariantCulture, $"{id},{key},{other}"), evenAsGuest);
    }

    /// <summary>The channels that every stage has; things of the stage take the numbers after them.</summary>
    private void ReadyChannels()
    {
        (_channels[Hits], _channels[EnemyActions], _channels[StageWords]) = (RoomNews.Hit, RoomNews.FoeActs, Events.OnSyncStageEvent);
        (_channels[FighterWords], _channels[PetActions], _channels[BulletActions]) = (RoomNews.StatusChanges, RoomNews.PetActs, RoomNews.ShotActs);
    }
}
