using System.Globalization;

namespace Varno.LocalServer.Rooms;

/// <summary>
/// A room in which a battle is fought. It knows who is in and who leads, and carries what its members tell each other; all else about the battle only they know.
/// </summary>
internal sealed class BattleRoom(BattleRooms rooms, bool isPvp, int stage, IReadOnlyList<Seat> seats)
{
    private const int LongestMessage = 256 << 10;
    private const string HostChange = "QPAX4,", Decision = "STSYNC,3,14,", GivesUp = "STSYNC,3,16,", AsksDecision = "STSYNC,3,20,", Stands = "QPAX10,";
    /// <summary>What members tell each other. Clients read numbers: "QPAX04" would be 4 to them, too, and pass the rule below.</summary>
    private static readonly string[] Texts = ["STSYNC,", "progress", .. Enumerable.Range(1, 9).Select(kind => $"QPAX{kind},")];
    /// <summary>What only the host may say: that the battle begins, how late it is, how far others have counted, who leads, how it and its foes stand, and how it ends.</summary>
    private static readonly string[] FromHost = ["QPAX1,", "QPAX2,", "QPAX9,", HostChange, "STSYNC,3,7,", "STSYNC,3,18,", Decision];

    private readonly long _opened = rooms.Now;
    /// <summary>Only two wait for each other: with more, somebody always stutters.</summary>
    private readonly LockStep? _steps = isPvp && seats.Count == 2 ? new(rooms, seats) : null;
    private long _left;
    private bool _hasBegun;
    /// <summary>How the battle has ended, in the words of who led then.</summary>
    private string? _end;

    /// <summary>All who have come, whoever has gone since.</summary>
    public IEnumerable<Seat> Came => seats.Where(s => s.HasCome);
    /// <summary>Who has won, if they fight each other.</summary>
    public Duel Duel { get; } = new(rooms, seats);
    /// <summary>All have agreed to harder rules.</summary>
    public bool IsChallenge { get; set; }
    /// <summary>Who decides for the foes.</summary>
    public string Host { get; private set; } = seats.Count > 0 ? seats[0].Player : "";

    private IEnumerable<Seat> Present => seats.Where(s => s.Link is not null);
    private Seat? Find(string player) => seats.FirstOrDefault(s => s.Player == player);

    /// <summary>Lets a player begin the stage for which he has come here, once, and not before the others could come: nobody wins against who is still on his way.</summary>
    public bool Begins(string player, int wantedStage)
    {
        if (!_hasBegun || wantedStage != stage || Find(player) is not { HasCome: true, HasBegun: false } seat) return false;
        return seat.HasBegun = true;
    }

    public Code Enter(BattleLink link, bool pvp, int? wantedStage)
    {
        if (Find(link.Player) is not { } seat) return Code.BATTLE_LOCKEDROOM_NOT_VALID_ROOMMEMBER;
        if (pvp != isPvp || wantedStage is { } wanted && wanted != stage) return Code.BATTLE_LOCKEDROOM_DATA_NOT_MATCH;
        (seat.Link, seat.HasCome, seat.HasGivenUp) = (link, true, false);
        return Code.BATTLE_LOCKEDROOM_SUCCESS;
    }

    /// <summary>Tells who is there once all have come, and again whenever somebody comes back.</summary>
    /// <param name="player">Who has come in now.</param>
    public void Entered(string player = "")
    {
        if (!_hasBegun && Present.Count() < seats.Count) return;
        // Whoever has begun his game anew knows nothing else but what his rival tells him.
        if (_hasBegun && Find(player) is { Link: { } own } known && _steps?.WaitedFor(player) is { } waited)
            own.Tell(FlatBufferCBHelper.CreateNTBroadcastToRoom(string.Create(CultureInfo.InvariantCulture, $"{Stands}{waited},{known.Stands}"), player));
        _hasBegun = true;
        if (Find(Host)?.Link is null) Host = Present.First().Player;
        // Somebody who is listed but away would be taken for alive. When a duel is over whoever comes back only sees how, and against whom.
        SendProtocol listed = List(isPvp && _end is not null ? seats : Present);
        Seat[] away = isPvp && _end is null && Present.Count() > 1 ? [.. Came.Where(s => s.Link is null)] : [];
        if (away.Length == 0 || Find(player)?.Link is not { } back)
        {
            TellAll(listed);
            return;
        }
        Tell(listed, except: player);
        // Of a team's members who are away the heroes still stand there. Whoever has begun his game anew must know them, too.
        back.Tell(List(Came));
        foreach (Seat seat in away) back.Tell(FlatBufferCBHelper.CreateNTLeaveBattleRoom(seat.Player));
    }

    private SendProtocol List(IEnumerable<Seat> who) => FlatBufferCBHelper.CreateNTEveryoneJoinedLockedRoom(Host, [.. who.Select(s => s.Player)], [.. who.Select(s => s.Name)],
        [.. who.Select(s => s.Setting)], [.. who.Select(s => s.Team)], _steps is null ? 0 : LockStep.Limit);

    /// <summary>Whether a player takes part in the pace, or nobody is to wait for him.</summary>
    public void Pace(string player, bool isAwaited)
    {
        if (isAwaited) _steps?.Speak(player);
        else _steps?.Excuse(player);
        // The duel goes on without him.
        if (!isAwaited && Find(player) is { } seat) seat.Stands = "";
    }

    /// <summary>A member is away. If he led, the next one in the order of the seats does.</summary>
    public void Leave(string player)
    {
        if (Find(player) is not { Link: not null } seat) return;
        (seat.Link, seat.Left, _left) = (null, rooms.Now, rooms.Now);
        if (!_hasBegun) return;
        TellAll(FlatBufferCBHelper.CreateNTLeaveBattleRoom(player));
        if (Host != player || Present.FirstOrDefault() is not { } next) return;
        Host = next.Player;
        TellAll(FlatBufferCBHelper.CreateNTBattleRoomOwnerChange(Host));
    }

    /// <summary>False when nobody is there and nobody is to come. Those whose lines have broken find their battle again for a while.</summary>
    public bool Look()
    {
        foreach (Seat seat in seats)
            if (seat.Link is { } link && rooms.Is(BattleRooms.LongestSilence, link.LastHeard))
            {
                Leave(seat.Player);
                link.Dispose();
            }
        if (_steps?.Look() == true) TellAll(FlatBufferCBHelper.CreateNTLockStepMoveForward());
        bool isLate = rooms.Is(BattleRooms.LongestWait, _opened), isEmpty = !Present.Any();
        if (!_hasBegun && isLate && !isEmpty)
        {
            _hasBegun = true;
            Entered();
        }
        return !isEmpty || (_hasBegun ? !rooms.Is(BattleRooms.LongestAbsence, _left) : !isLate);
    }

    /// <summary>Carries a text to the others, with the name of who says it. The host alone decides.</summary>
    public void Carry(string player, string text)
    {
        if (text.Length <= LongestMessage && Begins(Stands))
        {
            if (_steps is not null && Find(player) is { } seat) seat.Stands = text[Stands.Length..];
            return;
        }
        if (text.Length > LongestMessage || !Array.Exists(Texts, Begins) || player != Host && Array.Exists(FromHost, Begins)) return;
        if (Begins(AsksDecision))
        {
            // Whoever was away hears it from the room: all others may have gone home.
            if (_end is not null) Find(player)?.Link?.Tell(FlatBufferCBHelper.CreateNTBroadcastToRoom(_end, Host));
            return;
        }
        if (Begins(HostChange))
        {
            Seat? next = Find(text[(text.LastIndexOf(',') + 1)..]);
            if (next?.Link is not null) Host = next.Player;
            // He may have heard something else since he said it: two would lead, or nobody.
            Find(player)?.Link?.Tell(FlatBufferCBHelper.CreateNTBattleRoomOwnerChange(Host));
            if (next?.Link is null) return;
        }
        else if (Begins(Decision)) _end ??= text;
        else if (Begins(GivesUp) && Find(player) is { } seat) seat.HasGivenUp = true;
        Tell(FlatBufferCBHelper.CreateNTBroadcastToRoom(text, player), except: player);

        bool Begins(string known) => text.StartsWith(known, StringComparison.Ordinal);
    }

    /// <summary>Carries what a player does, to all or to the others. Nobody speaks in another's name.</summary>
    public void Carry(string player, byte[] bytes, bool toAll)
    {
        if (bytes.Length is < 2 or > LongestMessage || toAll != (bytes[0] == 1) || bytes[0] > 3) return;
        using var reader = new BinaryReader(new MemoryStream(bytes, 1, bytes.Length - 1));
        if (bytes.Length < 5 || reader.ReadExString() != player) return;
        if (toAll) TellAll(FlatBufferCBHelper.CreateNTBroadcastToRoomIncludeSelf(bytes));
        else Tell(FlatBufferCBHelper.CreateNTBroadcastBinaryToRoom(bytes), except: player);
    }

    private void TellAll(SendProtocol message) => Tell(message, except: "");

    private void Tell(SendProtocol message, string except)
    {
        foreach (Seat seat in seats)
            if (seat.Player != except) seat.Link?.Tell(message);
    }
}
