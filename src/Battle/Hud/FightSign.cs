namespace Varno.Battle;

/// <summary>Says whether the hero is to go on or to fight. It falls into its place, nods a few times and then rests; red is for what is new.</summary>
public sealed class FightSign : Component
{
    public const int Battle = 1, Go = 2;
    private const float Land = 0.3f, Nods = 1.8f, NodTime = 0.6f, NodWay = 10, Cool = 0.5f;
    /// <summary>Half a picture.</summary>
    private const float Near = 8;
    /// <summary>No room that leads sideways is so narrow.</summary>
    private const float Shaft = 28;
    /// <summary>A part's area ends before its walls do.</summary>
    private const float Rim = 2;

    [Bound] private readonly SceneObject go = null!, battle = null!;
    [Bound] private readonly RectTransform way = null!, arrow = null!, swords = null!;
    [Bound] private readonly Image plate = null!;

    private SceneObject? _shown;
    private float _time, _turn;
    /// <summary>Where the hero stands, or has jumped off: also on ground that falls.</summary>
    private Vector3 _ground;
    private bool _hasBegun;

    /// <summary>Changes from one sign to the other; other news are for nobody here.</summary>
    public void Turn(EventManager.BattleInfoUpdate news)
    {
        SceneObject? next = news.nType switch { Battle => battle, Go => go, _ => _shown };
        // Players who fight each other need no way: one side would go away from the flag.
        if (StageRun.Current.IsPvp) return;
        if (next == _shown)
        {
            // It nods once more for whoever comes to a new part of the way.
            if (next == go) _time = Math.Min(_time, Land);
            return;
        }
        (_shown, _time, _hasBegun) = (next, 0, true);
        (go.IsOn, battle.IsOn) = (next == go, next == battle);
        Draw();
    }

    /// <summary>The hero has come, and the way is open unless something was told already.</summary>
    public void Begin()
    {
        if (!_hasBegun) Turn(new() { nType = Go });
    }

    /// <summary>Nobody is left to fight, and nothing says yet how it goes on.</summary>
    public void EndFight()
    {
        if (_shown != battle) return;
        _shown = null;
        battle.IsOn = false;
    }

    protected override void OnFrame()
    {
        if (StageUpdate.GetMainPlayerVC() is { Legs: { Collisions.below: true } legs }) _ground = legs.Transform.Position;
        // It nods once more where the way turns, too.
        if (_shown == go && Turned is var turn && _turn != turn) (_turn, way.LocalEuler, _time) = (turn, new(0, 0, turn), Math.Min(_time, Land));
        // It waits until a talk has let it be seen, and says no "Go!" beside the one that calls the heroes in.
        if (_shown is null || _time > Land + Nods + Cool || HasPicture.Rest < 1 || UI.IsOpen(UI_Ready.Id)) return;
        _time += GameTime.Delta;
        Draw();
    }

    /// <summary>Away from where there is no way back; to the right where nothing is shut.</summary>
    private float Turned => Shut switch { 2 => 180, 3 or 4 when IsBesideEnd(_ground) => 0, 3 => 90, 4 => -90, 0 => Upright(_ground) * 90, _ => 0 };

    /// <summary>1 where the way leads up, -1 where it leads down: to the stage's end, which hangs above him, or before a wall that nobody gets over, to a part that he hasn't seen above it or to one below, or in a shaft whose way out lies higher or lower.</summary>
    private static int Upright(Vector3 place)
    {
        bool isBelow = false, isAbove = false;
        float rest = 0, top = 0, bottom = 0;
        foreach (EventPointBase point in Fight.Now.Events)
        {
            if (point is MapObjEvent { Data.mapEvent: (int)MapEventEnum.STAGEEND } && point.Area is { } end && end.Min.Y > place.Y && MathF.Abs(end.Center.X - place.X) < Near) return 1;
            if (point is not LockRangeEvent { Data.bChangeToBattleHint: false } room || room.Area is not { } part || part.Min.X > place.X || part.Max.X < place.X) continue;
            isAbove |= part.Min.Y > place.Y && !room.IsPassed;
            isBelow |= part.Max.Y < place.Y;
            if (part.Min.Y <= place.Y && part.Max.Y >= place.Y && part.Max.X - part.Min.X < Shaft) (rest, top, bottom) = (part.Max.X + Rim - place.X, part.Max.Y - place.Y, part.Min.Y - place.Y);
        }
        if ((isAbove || isBelow) && !IsOpen(place, 0, Near, Near)) return isAbove ? 1 : -1;
        if (IsOpen(place, 0, Near, rest)) return 0;
        return IsOpen(place, Near, top, rest) ? 1 : IsOpen(place, bottom, 0, rest) ? -1 : 0;
    }

    /// <summary>He is as high as the stage's end, which lies to his right.</summary>
    private static bool IsBesideEnd(Vector3 place)
    {
        foreach (EventPointBase point in Fight.Now.Events)
            if (point is MapObjEvent { Data.mapEvent: (int)MapEventEnum.STAGEEND } && point.Area is { } end && end.Min.Y <= place.Y && end.Max.Y > place.Y && end.Max.X > place.X) return true;
        return false;
    }

    /// <summary>Somewhere between these heights, from his feet, nothing is in the way to his right.</summary>
    private static bool IsOpen(Vector3 place, float from, float to, float way)
    {
        for (float height = from + 1; height < to; height += 2)
            if (!Physics2D.Ray(new(place.X, place.Y + height), Vector2.UnitX, way, Layers.Mask("Block")).Found) return true;
        return false;
    }

    /// <summary>The side that is shut in the room where he stands, unless he has only fallen into it and it leads sideways: whoever has fallen back into an earlier one goes its way once more.</summary>
    private static int Shut
    {
        get
        {
            if (StageUpdate.GetMainPlayerVC() is not { } hero) return 0;
            foreach (EventPointBase point in Fight.Now.Events)
                if (point is LockRangeEvent { Data: var data } room && room.IsAround(hero.Transform.Position)) return data.nType == 4 && data.fMax - data.fMin > data.fTop - data.fBtn ? 0 : data.nType;
            return hero.SceneObject.Get<LockRangeObj>()?.nNoBack ?? 0;
        }
    }

    private void Draw()
    {
        float come = Tweens.Curve(Ease.CubicOut, Math.Min(1, _time / Land)), rest = _time - Land;
        _shown!.Transform.LocalScale = _time == 0 ? Vector3.Zero : Vector3.One * (2.2f - 1.2f * come);
        float nod = rest > 0 && rest < Nods ? SteadyMath.Sin(rest / NodTime * MathF.PI) : 0;
        arrow.AnchoredPosition = arrow.AnchoredPosition with { X = MathF.Abs(nod) * NodWay };
        swords.LocalScale = Vector3.One * (1 + 0.25f * MathF.Abs(nod));
        plate.Color = Color.Lerp(Theme.Color("ember"), Theme.Color("indigo"), Math.Clamp((rest - Nods) / Cool, 0, 1));
    }
}
