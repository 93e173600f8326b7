using System.Globalization;

namespace Varno.Battle;

/// <summary>Scenery that stands in the way until it has been hit often enough. On its way down it can call events and drop items.</summary>
internal sealed class Breakable
{
    private const int Stays = 4;
    private const string Burst = "FX_MOB_EXPLODE0";

    private readonly MapCollisionEvent _event;
    private readonly int _call;
    private readonly List<int> _skills, _breakers;
    private readonly List<(float Part, int What)> _calls, _items;
    private readonly float _spares, _mostOfOneHit;
    private float _left;

    /// <summary>Bits for those who can't hurt it.</summary>
    public int Refuses { get; }
    public int Most { get; }

    /// <summary>Its strength, the percentage that it spares itself, an event; then, where given, who may hurt it, skills that may, strengths by difficulty, skills that break it at once, events and items on its way down, and the most that one hit can do.</summary>
    public Breakable(MapCollisionEvent owner, string settings)
    {
        _event = owner;
        var rest = new Queue<string>(settings.Split(','));
        (_left, _spares, _call, Refuses) = (Next(), Next(), (int)Next(), (int)Next());
        _skills = [.. List(1).Select(n => (int)n[0])];
        foreach (float[] level in List(2))
            if ((int)level[0] == StageUpdate.gDifficulty) _left = level[1];
        _breakers = [.. List(1).Select(n => (int)n[0])];
        _calls = [.. List(2).Select(n => (n[0], (int)n[1]))];
        _items = [.. List(2).Select(n => (n[0], (int)n[1]))];
        _mostOfOneHit = Next();
        Most = Math.Max(1, (int)_left);
        foreach ((_, int item) in _items) StageItems.Load(item);

        float Next() => rest.TryDequeue(out string? text) && float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : 0;
        List<float[]> List(int width)
        {
            var list = new List<float[]>();
            for (int i = (int)Next(); i > 0 && rest.Count > 0; i--) list.Add([.. Enumerable.Range(0, width).Select(_ => Next())]);
            return list;
        }
    }

    /// <summary>A solid of its own that has come.</summary>
    public void Take(SceneObject part)
    {
        foreach (Collider2D solid in part.GetAllBelow<Collider2D>(includeOff: true))
            if (solid.SceneObject.Get<EventPointBase>() is null) solid.SceneObject.GetOrAdd<StageHurtObj>().Whole = this;
    }

    public bool Allows(int skill) => _skills.Count == 0 || _skills.Contains(skill);

    public int Hurt(int damage, int skill, StageObjBase? shooter)
    {
        if (_left <= 0) return 0;
        float before = _left, hit = damage * (100 - _spares) / 100;
        _left -= _mostOfOneHit > 0 ? Math.Min(hit, _mostOfOneHit) : hit;
        if (_breakers.Contains(skill)) _left = 0;
        if (_left <= 0 && (Refuses & Stays) != 0) _left = 1;
        Tell(before, shooter);
        return (int)_left;
    }

    public void Break(StageObjBase? shooter)
    {
        if (_left <= 0) return;
        (float before, _left) = (_left, 0);
        Tell(before, shooter);
    }

    private void Tell(float before, StageObjBase? shooter)
    {
        foreach ((float part, int id) in _calls)
            if (Passes(part)) Call(id);
        foreach ((float part, int item) in _items)
            if (item != 0 && Passes(part)) StageItems.Put(item, _event.Transform.Position);
        if (_left > 0) return;
        _left = 0;
        bool isFirst = true;
        for (int i = 0; i < _event.Transform.ChildCount; i++)
        {
            SceneObject part = _event.Transform.Child(i).SceneObject;
            if (!part.IsOn || part.GetBelow<Collider2D>() is not { } solid) continue;
            if (isFirst) _event.SoundSource.PlaySE("HitSE", "ht_dead01");
            isFirst = false;
            Bounds box = solid.Bounds;
            // As many bursts as it is high: a wall doesn't vanish in one puff.
            for (float y = box.Min.Y + 0.5f; y < box.Max.Y; y++) FxManager.Instance.Play(Burst, new Vector3(box.Center.X, y, 0), Quaternion.Identity);
            part.IsOn = false;
        }
        if (_call != 0) Call(_call);

        bool Passes(float part) => _left <= Most * part && Most * part < before;
        void Call(int id) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = shooter?.Transform });
    }
}
