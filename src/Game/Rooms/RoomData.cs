using System.Globalization;

namespace Varno.Game.Rooms;

/// <summary>A room as the match server lists it.</summary>
public sealed record RoomData(string RoomId, string Leader, string Condition, string RoomName, short Capacity, short Current, string Ip, int Port)
{
    /// <summary>From which level on somebody may come in; none where the condition says nothing.</summary>
    public int? Level => Part(0);
    /// <summary>For which stage it is; 0 if the list is that of one stage.</summary>
    public int StageId => Part(1) ?? 0;

    private int? Part(int place) => int.TryParse(Condition.Split(',').ElementAtOrDefault(place), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : null;
}
