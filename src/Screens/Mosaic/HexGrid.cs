using Varno.Game.Mosaic;

namespace Varno.Screens.Mosaic;

/// <summary>The floor as it lies there: its tiles, and everybody who crosses it.</summary>
public sealed class HexGrid : Component
{
    private const float Width = 104, Height = 90;
    private const string Self = "self";

    [Bound] private HexCell cellPrefab = null!;
    [Bound] private HexPlayerCell cellPlayerPrefab = null!;
    [Bound] private RectTransform cellParent = null!;

    private FloorFrame _frame = null!;

    private readonly Dictionary<(int X, int Y), HexCell> dictHextable = [];
    private readonly List<HexPlayerCell> listPlayerCell = [];
    private Vector2 _middle;

    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    /// <summary>Where the crew stands: the server hears of steps over finished tiles only with the next new one.</summary>
    public static NetCommonCoordinateInfo Standing => Mosaic.ListMovePoint.Count > 0 ? Mosaic.ListMovePoint[^1] : Mosaic.PlayerInfo?.CurrentPositionInfo ?? new();

    public HexCell? this[NetCommonCoordinateInfo place] => dictHextable.GetValueOrDefault((place.X, place.Y));

    internal static bool IsNear(HexCell cell) => Mosaics.Distance(new() { X = cell.Place.X, Y = cell.Place.Y }, Standing) == 1;

    protected override void OnCreated()
    {
        _frame = SceneObject.GetAbove<FloorFrame>()!;
        _frame.Crew = () => At(Standing.X, Standing.Y);
    }

    /// <summary>Lays the floor anew.</summary>
    internal void Setup(Action<HexCell> touched)
    {
        Action<HexCell> touch = cell => { if (!_frame.IsPinched) touched(cell); };
        foreach (HexCell old in dictHextable.Values) Remove(old.SceneObject);
        dictHextable.Clear();
        if (Mosaic.MapInfo is not { GridPositionList: { Count: > 0 } tiles } map) return;
        RECORD_TABLE? row = Data.RECORD_TABLE_DICT.GetValueOrDefault(map.ID);
        Mosaic.InitFinishPoint(row?.n_MAP_MAX_X ?? tiles.Max(t => t.X) + 1, row?.n_MAP_MAX_Y ?? tiles.Max(t => t.Y) + 1);
        _middle = new((tiles.Max(t => t.X) + 0.5f) * Width / 2, tiles.Max(t => t.Y) * Height / 2);
        _frame.Begin(2 * _middle + new Vector2(Width, Height * 4 / 3));
        foreach (NetRecordGridCoordinateInfo tile in tiles)
        {
            HexCell cell = cellPrefab.SceneObject.Copy(cellParent).Get<HexCell>()!;
            cell.SceneObject.IsOn = true;
            cell.SceneObject.Rect!.AnchoredPosition = At(tile.X, tile.Y);
            cell.Setup(tile, touch);
            dictHextable[(tile.X, tile.Y)] = cell;
        }
    }

    /// <summary>Every odd row is shifted by half a tile.</summary>
    private Vector2 At(int x, int y) => new Vector2((x + y % 2 * 0.5f) * Width, y * Height) - _middle;

    /// <summary>Draws all tiles and players as they are now.</summary>
    internal void Refresh(HexCell? chosen, bool isPlanned)
    {
        foreach (HexCell cell in dictHextable.Values)
            cell.Show(IsNear(cell), cell == chosen, isPlanned && Mosaic.ListMovePoint.Exists(p => p.X == cell.Place.X && p.Y == cell.Place.Y));
        // A neighbour makes room for a player.
        foreach (HexPlayerCell gone in listPlayerCell.FindAll(p => p.PlayerId != Self && Mosaic.OtherPlayerList?.Exists(other => other.PlayerID == p.PlayerId) != true))
        {
            listPlayerCell.Remove(gone);
            Remove(gone.SceneObject);
        }
        foreach (NetRecordGridOtherPlayerInfo other in Mosaic.OtherPlayerList ?? []) Place(other.PlayerID, other.CharacterID, other.CurrentPositionInfo);
        if (Mosaic.PlayerInfo is { CharacterList: [var leader, ..] }) Place(Self, leader, Standing);
    }

    private void Place(string id, int hero, NetCommonCoordinateInfo at)
    {
        HexPlayerCell? player = listPlayerCell.Find(p => p.PlayerId == id);
        bool isNew = player is null;
        if (player is null)
        {
            listPlayerCell.Add(player = cellPlayerPrefab.SceneObject.Copy(cellParent).Get<HexPlayerCell>()!);
            player.SceneObject.IsOn = true;
        }
        if (isNew) player.Setup(id, hero, id == Self);
        player.Transform.SiblingIndex = cellParent.ChildCount - 1;
        player.Move(At(at.X, at.Y), isNew);
        if (id == Self) _frame.Follow();
    }
}
