using Varno.Game.Weapons;

namespace Varno.Game;

/// <summary>Sorts things of which the player owns some and collects shards for others.</summary>
internal sealed class OwnedAndCollected(int getKey, bool descend)
{
    private readonly bool _showAll = (getKey & (int)EquipHelper.WEAPON_GET_TYPE.WEAPON_ALL) != 0;
    private readonly bool _showCollected = (getKey & (int)EquipHelper.WEAPON_GET_TYPE.WEAPON_FRAGS) != 0;
    private readonly List<(int Rank, int ID)> _owned = [], _collected = [], _ready = [];

    /// <summary>Takes one thing in, if the filter lets it through. Owned things always pass.</summary>
    public void Add(int id, int rank, bool owned, int unlockID, int unlockCount)
    {
        if (owned) _owned.Add((rank, id));
        if (owned || !(_showAll || _showCollected)) return;
        int held = Player.GetItemValue(unlockID);
        if (held >= unlockCount) _ready.Add((rank, id));
        else if (_showAll || held > 0) _collected.Add((rank, id));
    }

    /// <summary>Writes both lists anew. Pinned ids come first and are used up; with them the main and sub weapon follow.</summary>
    public void Fill(List<int> has, List<int> collected, List<int> pins, int main = 0, int sub = 0)
    {
        Sort(_owned, has);
        Sort(_collected, collected);
        List<int> ready = [];
        Sort(_ready, ready);
        if (pins.Count > 0)
        {
            if (main != 0) Move(has, main, 0);
            if (sub != 0) Move(has, sub, 1);
            var pinned = pins.ToHashSet();
            has.RemoveAll(pinned.Contains);
            collected.RemoveAll(pinned.Contains);
            ready.RemoveAll(pinned.Contains);
        }
        (descend ? has : collected).InsertRange(0, ready);
        has.InsertRange(0, pins);
        pins.Clear();
    }

    private static void Move(List<int> list, int id, int place)
    {
        list.Remove(id);
        list.Insert(Math.Min(place, list.Count), id);
    }

    /// <summary>By rank, then by id the other way round.</summary>
    private void Sort(List<(int Rank, int ID)> things, List<int> into)
    {
        things.Sort((a, b) => a.Rank != b.Rank ? b.Rank.CompareTo(a.Rank) : a.ID.CompareTo(b.ID));
        if (!descend) things.Reverse();
        into.Clear();
        foreach ((_, int id) in things) into.Add(id);
    }
}
