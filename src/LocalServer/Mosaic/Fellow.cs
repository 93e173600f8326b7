namespace Varno.LocalServer.Mosaic;

/// <summary>Somebody else on the floor: a player, or a neighbour who has a corner that no player took.</summary>
internal sealed record Fellow(string Id, string Name, MosaicRun Run)
{
    private const int Hour = 3600, QuickestTile = 2 * Hour, SlowestTile = 5 * Hour;

    public Fellow(PlayerState player, MosaicRun run) : this(player.Id, player.Info?.Nickname ?? "", run) { }

    /// <summary>Neighbours who are about as far in the game. All that they do here follows from the clock, so nothing of it is kept.</summary>
    public static IEnumerable<Fellow> Neighbours(MosaicRun own, MosaicFloor floor, IEnumerable<int> corners, int begin, long now)
    {
        (string Id, string Name, int Level, int Hero)[] near = [.. Friends.Neighbours.All.OrderBy(n => Math.Abs(n.Level - own.Level)).Take(MosaicFloor.Corners)];
        return corners.Select(corner =>
        {
            var who = near[corner];
            int number = int.Parse(who.Id, System.Globalization.CultureInfo.InvariantCulture), pace = QuickestTile + (int)(number * 7919L % (SlowestTile - QuickestTile));
            var run = new MosaicRun { Floor = own.Floor, Number = own.Number, Corner = corner, ResetTime = own.ResetTime, Info = new() { CharacterList = [who.Hero] } };
            foreach (NetCommonCoordinateInfo tile in floor.Way(corner, number).Take(1 + (int)((now - begin) / pace)))
            {
                int since = begin + run.Info.FinishPositionList.Count * pace;
                run.Info.FinishPositionList.Add(run.Info.CurrentPositionInfo = tile);
                if (floor[tile] is { n_TYPE: (int)RecordGridLatticeType.Hold } guarded) run.Held.Add(new(tile.X, tile.Y, guarded.n_VALUE_Y + guarded.n_VALUE_Y / 20, since));
            }
            return new Fellow(who.Id, who.Name, run);
        });
    }
}
