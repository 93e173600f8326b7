using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes what never changes with the difficulty: ground, backdrop, camera, light, pits.</summary>
internal sealed class MapWriter(StageContext stage)
{
    private const int GroundOrder = -20, Outside = 12;
    /// <summary>How far above a floor the camera rests.</summary>
    private const float Eye = 1.85f;

    private readonly Sights _sights = new(stage.Theme.Rows.GetValueOrDefault("wall"));

    public void Write()
    {
        StagePlan plan = stage.Plan;
        (StageRoom first, int column, int row) = plan.Starts.FirstOrDefault((plan.Rooms[0], 0, 0));
        Vector2 start = StageContext.Foot((column, row));
        StageObjData camera = StageFile.Place("prefab/stage/stage_camera", "stage_camera", default, StageText.Property(StageObjType.CAMERA_OBJ));
        Vector2 half = StageContext.View / 2;
        camera.position = new(MathF.Max(start.X, first.X + half.X), Math.Clamp(start.Y + Eye, first.Y + half.Y, Math.Max(first.Y, first.Top - StageContext.View.Y) + half.Y), -15);
        stage.File.Add(camera);
        stage.File.Add("stage_light", start, StageText.Property(StageObjType.LIGHT_OBJ));
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("sky", SkyPainter.Nodes(stage.Theme, stage.Sky, stage.Seed(), Whole(plan)).Concat(Heard())), default, start.X, start.X, StageObjType.BG_OBJ);
        Weather(plan);
        foreach (StageRoom room in plan.Rooms)
        {
            for (int x = room.X; x < room.Right; x += StageFile.Columns) Ground(room, x, Math.Min(x + StageFile.Columns, room.Right));
            Pits(room);
        }
    }

    /// <summary>It waits until somebody comes to a place where it begins.</summary>
    private void Weather(StagePlan plan)
    {
        StageOrder[] kinds = [.. plan.Rooms.SelectMany(r => r.Orders.Values).Where(o => o.Kind is "rain" or "snow" or "clouds").DistinctBy(o => o.Kind)];
        if (kinds.Length > 1) throw kinds[1].Line.Fault(1, $"a stage has one weather, and this one has {kinds[0].Kind}");
        if (kinds is [{ Kind: var kind }]) stage.File.Add(StageFile.Place("prefab/stage/stage_" + kind, "stage_" + kind, default, StageText.Property(StageObjType.BG_OBJ)));
    }

    private static Rect Whole(StagePlan plan)
    {
        (int x, int y) = (plan.Rooms.Min(r => r.X), plan.Rooms.Min(r => r.Y));
        return new(x, y, plan.Rooms.Max(r => r.Right) - x, plan.Rooms.Max(r => r.Top) - y);
    }

    private IEnumerable<string> Heard() => stage.Theme.Heard is { Cue.Length: > 0 } heard ? [$"  <Murmur cue=\"{heard.Cue}\" every=\"{heard.Every.Replace('-', ' ')}\"/>"] : [];

    private void Ground(StageRoom room, int from, int to)
    {
        TileList tiles = new GroundPainter(stage.Grid, stage.Theme, stage.Ground, stage.Seed(from * 31 + room.Y), _sights).Paint(room, from, to);
        TileList water = Water(room, from, to);
        if (tiles.Count + water.Count == 0) return;
        (int X, int Y, char Letter)[] cells = [.. room.Cells.Where(c => c.X >= from && c.X < to)];
        List<string> lines = [StageTemplates.Tiles(tiles, GroundOrder)];
        if (water.Count > 0) lines.Add($"  <node>{StageTemplates.Tiles(water, GroundOrder - 1, "runs=\".5\" ")}</node>");
        lines.AddRange(StageTemplates.Node("Block", Of(StageGrid.IsSolid)));
        // Smooth stone is ground as well, with something before it that forbids kicks.
        lines.AddRange(StageTemplates.Node("NoWallKick", Of(c => c == StageGrid.Smooth)));
        lines.AddRange(StageTemplates.Node("SemiBlock", Of(c => c == StageGrid.Ledge), thin: true));
        foreach ((int x, int y, char c) in cells)
            if (StageGrid.IsSlope(c)) lines.Add(StageTemplates.Slope(x, y, 1, c == StageGrid.Up));
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("ground", lines), default, from, to);

        IEnumerable<(int, int)> Of(Func<char, bool> holds) => cells.Where(c => holds(c.Letter)).Select(c => (c.X, c.Y));
    }

    /// <summary>Pits hold water, where the theme says so. It lies behind whatever stands or moves in them.</summary>
    private TileList Water(StageRoom room, int from, int to)
    {
        var water = new TileList(stage.Ground, 96);
        if (stage.Theme.Pool <= 0) return water;
        for (int x = from; x < to; x++)
            if (!StageGrid.IsSolid(stage.Grid[x, room.Y]) && stage.Plan.RoomAt(x, room.Y - 1) is null)
            {
                // The camera may shake.
                water.Add("depth", x, room.Y - 1, 1, stage.Theme.Pool, share: 0.5f);
                water.Add("wave", x, room.Y + stage.Theme.Pool - 1, 1, 1, share: 0.5f);
            }
        return water;
    }

    /// <summary>Whoever falls out of a room is caught right below it, unless another room lies there.</summary>
    private void Pits(StageRoom room)
    {
        for (int x = room.X; x < room.Right; x++)
        {
            int end = x;
            while (end < room.Right && stage.Plan.RoomAt(end, room.Y - 1) is null) end++;
            // Foes that can't stop run out at the ends of a stage.
            int left = x == stage.Plan.Rooms.Min(r => r.X) ? Outside : 1, right = end == stage.Plan.Rooms.Max(r => r.Right) ? Outside : 1;
            if (end > x) stage.File.AddBox("stage_pit", new(x - left, room.Y - 4, end - x + left + right, 3), new DeadAreaSL(), (d, b) => (d.B2DW, d.B2DH) = (b.Width, b.Height));
            x = end;
        }
    }
}
