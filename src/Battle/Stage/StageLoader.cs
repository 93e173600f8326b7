namespace Varno.Battle;

/// <summary>Reads the files of a stage and puts everything in its place.</summary>
internal sealed class StageLoader(StageUpdate stage)
{
    private const string Folder = "jsondatas/stagedata/", FoeLayer = "_e";

    /// <summary>In the order of the files.</summary>
    public List<StageStartPoint> Starts { get; } = [];
    public StageGroups Groups { get; } = new();

    /// <summary>What has arrived waits for all that stands before it in the files: in every game things act in the same order.</summary>
    private readonly List<Action?> _arrived = [];
    private int _placed;

    /// <summary>A name such as stage01_0101_e1 means the map stage01_0101, and a file of foes and events that lies over it.</summary>
    public void Load(string name, Action<string> failed)
    {
        string file = name[(name.IndexOf('/') + 1)..];
        int layer = file.LastIndexOf(FoeLayer, StringComparison.Ordinal);
        string[] files = layer > 0 ? [file[..layer], file] : [file];
        var texts = new string?[files.Length];
        int open = files.Length;
        Callback done = StageLoads.Await();
        for (int i = 0; i < files.Length; i++)
        {
            int at = i;
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<TextAsset>(Folder + files[i], files[i], asset =>
            {
                texts[at] = asset?.Text;
                if (--open > 0 || !EngineObject.Exists(stage)) return;
                int missing = Array.IndexOf(texts, null);
                if (missing >= 0) failed($"there is no file {files[missing]}");
                else Read(files, texts!, failed);
                done();
            });
        }
    }

    private void Read(string[] files, string[] texts, Action<string> failed)
    {
        for (int i = 0; i < files.Length; i++)
        {
            StageData data;
            try { data = StageData.LoadByJSONStr(texts[i]); }
            catch (Exception e) when (e is InvalidDataException or FormatException or System.Text.Json.JsonException)
            {
                failed($"{files[i]} is damaged: {e.Message}");
                return;
            }
            if (i == 0) Groups.Width = data.fStageClipWidth;
            foreach (StageGroupData part in data.Datas)
            {
                StageGroups.Group group = Groups.Add(part.fClipMinx, part.fClipMaxx);
                foreach (StageObjData placed in part.Datas) Request(placed, group, failed);
            }
        }
    }

    private void Request(StageObjData placed, StageGroups.Group group, Action<string> failed)
    {
        string name = placed.path[(placed.path.LastIndexOf('/') + 1)..];
        if (name.LastIndexOf('.') is > 0 and var end) name = name[..end];
        // Numbers follow the files, not the order in which things arrive: peers must agree on them.
        string id = HasNumber(placed.property) ? StageUpdate.GetNetSerialID().ToString(System.Globalization.CultureInfo.InvariantCulture) : "0";
        Callback done = StageLoads.Await();
        int turn = _arrived.Count;
        _arrived.Add(null);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(placed.bunldepath, name, template =>
        {
            _arrived[turn] = () =>
            {
                if (EngineObject.Exists(stage))
                    if (template is null) failed($"there is no template {name}");
                    else
                        try { Place(template, placed, group, id); }
                        catch (Exception e) when (e is InvalidDataException or FormatException or System.Text.Json.JsonException) { failed($"{placed.name} is damaged: {e.Message}"); }
                done();
            };
            while (_placed < _arrived.Count && _arrived[_placed] is { } place)
            {
                _placed++;
                place();
            }
        });
    }

    private static bool HasNumber(string property) =>
        property.Length > 0 && StageText.OfProperty(property).Type is not (StageObjType.PREFAB_OBJ or StageObjType.CAMERA_OBJ or StageObjType.LIGHT_OBJ or StageObjType.BG_OBJ);

    private void Place(SceneObject template, StageObjData placed, StageGroups.Group group, string id)
    {
        SceneObject made = Make(template, placed, placed.sGroupID.Length > 0 ? Root(placed.sGroupID) : null);
        Configure(made, placed.property, id);
        StageObjType type = StageText.OfProperty(placed.property).Type;
        StageSLBase? settings = made.Get<StageSLBase>();
        if (settings is StageStartPoint start)
        {
            Starts.Add(start);
            made.IsOn = false;
        }
        if (type is StageObjType.CAMERA_OBJ or StageObjType.LIGHT_OBJ or StageObjType.BG_OBJ or StageObjType.MIX_OBJ) return;
        if (settings?.IsNeedClip() ?? true)
        {
            group.Things.Add(made);
            made.IsOn = false;
        }
        else if (settings.IsNeedCheckClipAlone()) Groups.Always.Things.Add(made);
    }

    /// <summary>A copy where the file wants it.</summary>
    internal static SceneObject Make(SceneObject template, StageObjData placed, Transform? parent)
    {
        SceneObject made = template.Copy(parent);
        made.Name = placed.name;
        (made.Transform.LocalPosition, made.Transform.LocalScale, made.Transform.LocalRotation) = (placed.position, placed.scale, placed.rotate);
        return made;
    }

    /// <summary>Gives an object the settings of its type, and its number.</summary>
    internal static void Configure(SceneObject made, string property, string id)
    {
        (StageObjType type, string save) = StageText.OfProperty(property);
        if (type is StageObjType.PREFAB_OBJ or StageObjType.CAMERA_OBJ or StageObjType.LIGHT_OBJ or StageObjType.BG_OBJ or StageObjType.MIX_OBJ) return;
        if (made.Get<StageSLBase>() is not { } settings) throw new InvalidDataException($"its template has no settings of the kind {type}");
        settings.sSyncID = id;
        Fight.Now.Things[id] = settings;
        settings.LoadByString(save);
        if (settings is EventPointBase point) Fight.Now.Events.Add(point);
    }

    /// <summary>What objects of one group hang below.</summary>
    private static Transform Root(string name) => (Scenes.FindObject(name) ?? new SceneObject(name)).Transform;
}
