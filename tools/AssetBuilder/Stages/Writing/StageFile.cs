using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Gathers what is placed in a stage, in groups from left to right that the game switches on and off.</summary>
internal sealed class StageFile
{
    /// <summary>The columns of a group, and how far from fighters and camera it stays on.</summary>
    public const int Columns = 16;
    private const float Reach = 25;

    private readonly List<(float From, float To, StageObjData Object)> _objects = [];

    private readonly StageOneWorkSL _oneOf = new();

    public int Count => _objects.Count;

    /// <summary>Places a template of the game, such as stage_pit.</summary>
    public void Add(string template, Vector2 at, string property, float width = 0) =>
        _objects.Add((at.X - width / 2, at.X + width / 2, Place("prefab/stage/" + template, template, at, property)));

    public void Add(StageObjData o) => _objects.Add((o.position.X, o.position.X, o));

    /// <summary>Places something of this stage's own, which covers some columns.</summary>
    public void AddOwn(string bundle, string template, Vector2 at, float from, float to, StageObjType type = StageObjType.PREFAB_OBJ) =>
        _objects.Add((from, to, Place(bundle, template, at, StageText.Property(type))));

    /// <summary>The record of an object, also for one inside of another.</summary>
    public static StageObjData Place(string bundle, string template, Vector2 at, string property) =>
        new() { name = template, position = new(at, 0), path = $"{bundle}/{template}.prefab", bunldepath = bundle, property = property };

    /// <summary>Places what has a box to walk into: its middle is the box's.</summary>
    public void AddBox<T>(string template, Rect box, T record, Action<T, Rect> size) where T : IStageRecord
    {
        size(record, box);
        string save = T.Type is StageObjType.MAPEVENT_OBJ or StageObjType.STAGECOLLISION_OBJ or StageObjType.BLOCKWALL_OBJ or StageObjType.STAGEONEWORK_OBJ ? StageText.SaveMarked(record) : StageText.Save(record);
        Add(template, new(box.X + box.Width / 2, box.Y + box.Height / 2), StageText.Property(T.Type, save), box.Width);
    }

    /// <summary>The same for one of several of which only the last that worked is spent.</summary>
    public void AddOneOf(Rect box, MapObjData data)
    {
        (data.B2DW, data.B2DH) = (box.Width, box.Height);
        _oneOf.Datas.Add(Place("prefab/stage/stage_event", "stage_event", new(box.X + box.Width / 2, box.Y + box.Height / 2), StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data, 2))));
        _oneOf.actives.Add(true);
    }

    private IEnumerable<(float From, float To, StageObjData Object)> All => _oneOf.Datas.Count == 0 ? _objects
        : _objects.Append((0, 0, Place("prefab/stage/stage_oneof", "stage_oneof", default, StageText.Property(StageObjType.STAGEONEWORK_OBJ, StageText.SaveMarked(_oneOf)))));

    public StageData Data
    {
        get
        {
            var groups = new SortedDictionary<(float, float), StageGroupData>();
            foreach ((float from, float to, StageObjData o) in All)
            {
                // What is wider than a group gets one of its own.
                float left = to - from > Columns ? from : MathF.Floor((from + to) / 2 / Columns) * Columns, right = to - from > Columns ? to : left + Columns;
                if (!groups.TryGetValue((left, right), out StageGroupData? group)) groups[(left, right)] = group = new() { fClipMinx = left, fClipMaxx = right };
                group.Datas.Add(o);
            }
            return new() { fStageClipWidth = Reach, Datas = [.. groups.Values] };
        }
    }
}
