namespace Varno.LocalServer.Mosaic;

/// <summary>A floor of the Mosaic: the same for everybody who shares it, and another one each week.</summary>
internal sealed class MosaicFloor
{
    // How far tiles may stray from their place in the order.
    private const double Disorder = 1.5;

    private readonly Dictionary<(int X, int Y), RECORDGRID_TABLE> _tiles = [];
    private readonly RECORD_TABLE _row;

    /// <summary>Lays the tiles from the corners to the middle, in the order of the table: the easy ones come first.</summary>
    public MosaicFloor(RECORD_TABLE row, IEnumerable<RECORDGRID_TABLE> kinds, int seed)
    {
        _row = row;
        var random = new Random(seed);
        IEnumerable<RECORDGRID_TABLE> tiles = kinds.Where(t => t.n_GROUP == row.n_LATTICE_DATA).OrderBy(t => t.n_ID)
            .SelectMany(t => Enumerable.Repeat(t, t.n_NUMBER));
        IEnumerable<NetCommonCoordinateInfo> places =
            from y in Enumerable.Range(0, row.n_MAP_MAX_Y)
            from x in Enumerable.Range(0, row.n_MAP_MAX_X)
            let place = new NetCommonCoordinateInfo { X = x, Y = y }
            let way = Enumerable.Range(0, Corners).Min(c => Mosaics.Distance(Corner(c), place))
            orderby way == 0 ? 0 : way + Disorder * random.NextDouble()
            select place;
        foreach ((NetCommonCoordinateInfo place, RECORDGRID_TABLE tile) in places.Zip(tiles)) _tiles[(place.X, place.Y)] = tile;
    }

    /// <summary>As many players begin here, each in a corner.</summary>
    public const int Corners = 4;

    public NetCommonCoordinateInfo Corner(int corner) =>
        new() { X = corner % 2 == 0 ? 0 : _row.n_MAP_MAX_X - 1, Y = corner is 0 or 3 ? 0 : _row.n_MAP_MAX_Y - 1 };

    public RECORDGRID_TABLE? this[NetCommonCoordinateInfo place] => _tiles.GetValueOrDefault((place.X, place.Y));

    /// <summary>A way over the whole floor: always on from a tile that was finished before, those near the corner first.</summary>
    public IEnumerable<NetCommonCoordinateInfo> Way(int corner, int seed)
    {
        var random = new Random(seed);
        NetCommonCoordinateInfo begin = Corner(corner);
        List<(NetCommonCoordinateInfo Place, double Order)> left =
            [.. _tiles.Keys.Select(t => new NetCommonCoordinateInfo { X = t.X, Y = t.Y }).Select(place => (place, Mosaics.Distance(begin, place) + 2 * Disorder * random.NextDouble()))];
        List<NetCommonCoordinateInfo> done = [];
        while (left.Count > 0)
        {
            var next = done.Count == 0 ? left.Find(t => Mosaics.Distance(t.Place, begin) == 0) : left.Where(t => done.Exists(d => Mosaics.Distance(d, t.Place) == 1)).MinBy(t => t.Order);
            if (next.Place is null) yield break;
            left.Remove(next);
            done.Add(next.Place);
            yield return next.Place;
        }
    }

    public NetRecordGridMapInfo Tell(int resetTime, IEnumerable<NetRecordGridMapEventInfo> held) => new()
    {
        ID = _row.n_ID, ResetTime = resetTime, EventList = [.. held],
        GridPositionList = [.. _tiles.Select(t => new NetRecordGridCoordinateInfo { X = t.Key.X, Y = t.Key.Y, ID = t.Value.n_ID })],
    };
}
