using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>Asks again and again while a list of rooms is empty: whoever waits there sees the first door that opens.</summary>
internal static class EmptyRooms
{
    private const float Pause = 4;

    public static IEnumerator<Wait?> Watch(VarnoUIBase page, List<RoomData> rooms, Action ask)
    {
        while (true)
        {
            yield return Wait.RealSeconds(Pause);
            if (rooms.Count == 0 && !VarnoMatchManager.Instance.Disconnect && UIManager.Instance.LastUI == page) ask();
        }
    }
}
