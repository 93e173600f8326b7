using System.Numerics;
using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Shows a stage as its files have it, without playing it: the whole on one long picture with foes, places and the camera's frames, and every screen as the player sees it.</summary>
internal static class ShowroomStage
{
    private const float PixelsPerUnit = 32, MostPixels = 16_000, Depth = -15;
    private static readonly Vector2 View = new(15.04f, 8.46f);

    public static void Show(TextLine line, string folder)
    {
        string name = line[1], ground = name.LastIndexOf("_e", StringComparison.Ordinal) is > 0 and int e ? name[..e] : name;
        if (ground == name) name += "_e1";
        var top = new SceneObject(name);
        var marks = new SceneObject("marks");
        List<Rect> rooms = [];
        foreach (string file in new[] { ground, name })
        {
            TextAsset text = Find<TextAsset>("jsondatas/stagedata/" + file, file) ?? throw line.Fault($"there is no stage {file}");
            foreach (StageObjData o in StageData.LoadByJSONStr(text.Text).Datas.SelectMany(g => g.Datas)) Place(o, top.Transform, marks.Transform, rooms);
        }
        EngineHost.RunFrame(1 / 60f);
        float left = rooms.Min(r => r.X), right = rooms.Max(r => r.Right), foot = rooms.Min(r => r.Y), height = rooms.Max(r => r.Top) - foot;
        float scale = MathF.Min(PixelsPerUnit, MostPixels / MathF.Max(right - left, height));
        Take(Path.Combine(folder, name + ".png"), new((left + right) / 2, foot + height / 2), new Vector2(right - left, height) * scale, height / 2);
        marks.IsOn = false;
        int count = 0;
        foreach (Rect room in rooms.Distinct())
            for (float y = room.Y; y + View.Y / 2 < room.Top; y += View.Y)
                for (float x = room.X; x + View.X / 2 < room.Right; x += View.X)
                    Take(Path.Combine(folder, $"{name}-{++count:00}.png"), new(MathF.Min(x, room.Right - View.X) + View.X / 2, MathF.Min(y, room.Top - View.Y) + View.Y / 2), new(1280, 720), 0);
        EngineObject.RemoveNow(top);
        EngineObject.RemoveNow(marks);
    }

    /// <summary>Takes a picture: flat when it has a height, else as the game's camera sees it.</summary>
    private static void Take(string path, Vector2 middle, Vector2 pixels, float halfHeight)
    {
        using var target = new RenderTexture((int)pixels.X, (int)pixels.Y);
        Camera camera = new SceneObject("photographer").Add<Camera>();
        (camera.Target, camera.Background, camera.Transform.Position) = (target, Theme.Color("night"), new(middle, Depth));
        if (halfHeight > 0) (camera.Orthographic, camera.OrthographicSize) = (true, halfHeight);
        EngineHost.RunFrame(1 / 60f);
        target.Save(path);
        EngineObject.RemoveNow(camera.SceneObject);
    }

    private static void Place(StageObjData o, Transform parent, Transform marks, List<Rect> rooms)
    {
        (StageObjType type, string save) = StageText.OfProperty(o.property);
        Vector3 at = parent.Position + o.position;
        switch (type)
        {
            case StageObjType.PREFAB_OBJ or StageObjType.BG_OBJ:
                SceneObject? made = Find<SceneObject>(o.bunldepath, Path.GetFileNameWithoutExtension(o.path))?.Copy(parent);
                if (made is not null) made.Transform.Position = at;
                break;
            case StageObjType.MAPEVENT_OBJ:
                MapObjData data = StageText.Load<MapObjData>(save);
                if (data.mapEvent == (int)MapEventEnum.STAGE_ITEM) Frame(marks, new(at.X - 0.3f, at.Y - 0.6f, 0.6f, 0.6f), "gold");
                if (data.mapEvent == (int)MapEventEnum.STAGEEND) Frame(marks, new(at.X - 0.3f, at.Y - data.B2DH / 2 + 1, 0.6f, 2), "moon");
                Inside(data.Datas);
                break;
            case StageObjType.STAGECOLLISION_OBJ: Inside(StageText.Load<MapCollisionSL>(save).Datas); break;
            case StageObjType.ENEMY_OBJ:
                EnemySpawnData foe = StageEnemySL.Load(save).Who;
                Foe(foe.nID, at, foe.bBack, marks);
                break;
            case StageObjType.ENEMYEP_OBJ:
                GroupSpawnSL fight = StageText.Load<GroupSpawnSL>(save);
                foreach (EnemySpawnData f in fight.SpawnGroups.SelectMany(g => g.mEnemySpawnDatas).DistinctBy(f => f.nPosID)) Foe(f.nID, fight.SpawnPoints[f.nPosID], f.bBack, marks);
                break;
            case StageObjType.LOCK_RANGE_OBJ:
                LockRangeSL range = StageText.Load<LockRangeSL>(save);
                if (range.bChangeToBattleHint) Frame(marks, new(range.fMin, range.fBtn, range.fMax - range.fMin, range.fTop - range.fBtn), "ember");
                else rooms.Add(new(at.X - range.B2DW / 2, at.Y - range.B2DH / 2, range.B2DW, range.B2DH));
                break;
            case StageObjType.STAGEREBORN_OBJ:
                foreach (Vector3 point in StageText.Load<StageRebounSL>(save).ReturnPoints) Frame(marks, new(point.X - 0.05f, point.Y, 0.1f, 1.6f), "mint");
                break;
        }

        void Inside(List<StageObjData> children)
        {
            var holder = new SceneObject(o.name);
            holder.Transform.SetParent(parent);
            holder.Transform.Position = at;
            foreach (StageObjData child in children) Place(child, holder.Transform, marks, rooms);
        }
    }

    private static void Foe(int group, Vector3 at, bool toLeft, Transform marks)
    {
        if (Tables.GetMobArrayFromGroup(group).FirstOrDefault() is not { } mob) return;
        string name = mob.s_NAME.Replace(' ', '_').ToLowerInvariant();
        if ((ModelLibrary.Build(name) ?? ModelLibrary.Build("warden_" + name)) is not { } model) return;
        SceneObject figure = model.Copy(marks);
        figure.Transform.Position = at;
        figure.Transform.Euler = new(0, toLeft ? -115 : 115, 0);
    }

    private static void Frame(Transform marks, Rect box, string color)
    {
        LineRenderer frame = new SceneObject("frame").Add<LineRenderer>();
        frame.Transform.SetParent(marks);
        frame.Points = [new(box.X, box.Y, -1), new(box.Right, box.Y, -1), new(box.Right, box.Top, -1), new(box.X, box.Top, -1), new(box.X, box.Y, -1)];
        (frame.StartColor, frame.EndColor, frame.SortingOrder, frame.Light) = (Theme.Color(color), Theme.Color(color), 50, 0);
    }

    /// <summary>An asset of a bundle, which is fetched first.</summary>
    private static T? Find<T>(string bundle, string asset) where T : class
    {
        bool done = false;
        T? found = null;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<T>(bundle, asset, made => (found, done) = (made, true));
        while (!done) EngineHost.RunFrame(1 / 60f);
        return found;
    }
}
