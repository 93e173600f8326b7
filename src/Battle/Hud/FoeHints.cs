namespace Varno.Battle;

/// <summary>An arrow at the screen's edge for each foe of the fight who is beyond it, and one beside the button or portrait behind which somebody hides. Between players it leads to them: a large one to rivals, and one in the colour of their health to friends.</summary>
public sealed class FoeHints : Component
{
    private const float Inside = 65, Beside = 190;

    [Bound] private readonly FoeHint hint = null!;

    /// <summary>Whoever is seen to his waist needs no arrow; shoes alone tell nothing.</summary>
    private static readonly Vector3 Middle = new(0, HeroMovement.Height / 2, 0);

    private readonly List<FoeHint> _hints = [];

    protected override void OnFrame()
    {
        if (!StageUpdate.gbStageReady || StageUpdate.GetMainPlayerVC() is null || VarnoSceneManager.Instance.MainCamera is not { } camera) return;
        Vector2 view = new(StageHelper.Instance.fCameraWHalf, StageHelper.Instance.fCameraHHalf), edge = SceneObject.Rect!.Rect.Size / 2;
        int used = 0;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
        {
            var marks = (StageUpdate.EnemyCtrlID.Marks)entry.nEnemyBitParam;
            if ((marks & StageUpdate.EnemyCtrlID.Marks.ShowHint) == 0 || entry.mEnemy is not { Hp: > 0 } foe || !Exists(foe)) continue;
            // Whoever has joined by himself may be left behind.
            if ((marks & StageUpdate.EnemyCtrlID.Marks.Joined) != 0 && (Fight.Now.IsHeld || MathF.Abs(foe.Transform.Position.X - camera.Transform.Position.X) > 2 * view.X)) continue;
            Bounds body = foe.Controller.Collider2D.Bounds;
            Point(body.Center, body.Size / 2, (marks & StageUpdate.EnemyCtrlID.Marks.BossHint) != 0 ? FoeHint.Look.Great : FoeHint.Look.Small);
        }
        if (StageRun.Current.IsPvp)
        {
            // Of so many some are at the same height: no friend's arrow hides a rival's.
            PointTo(FoeHint.Look.Friend);
            PointTo(FoeHint.Look.Great);
        }
        for (int i = used; i < _hints.Count; i++) _hints[i].SceneObject.IsOn = false;

        void PointTo(FoeHint.Look side)
        {
            foreach (VarnoCharacter other in Fight.Now.Players)
                if (other is { IsLocalPlayer: false, Hp: > 0 } && SideOf(other) == side) Point(other.Transform.Position + Middle, default, side);
        }

        void Point(Vector3 to, Vector3 half, FoeHint.Look look)
        {
            Vector3 from = to - camera.Transform.Position;
            bool isSeen = MathF.Abs(from.X) - half.X <= view.X && MathF.Abs(from.Y) - half.Y <= view.Y;
            if (isSeen && !IsCovered(camera.WorldToScreen(to))) return;
            if (used == _hints.Count) _hints.Add(hint.SceneObject.Copy(Transform).Get<FoeHint>()!);
            _hints[used].SceneObject.IsOn = true;
            Vector2 way = Vector2.Normalize(new(from.X, from.Y));
            if (isSeen) _hints[used++].Show(way, new Vector2(from.X, from.Y) / view * edge - way * Beside, look);
            else _hints[used++].Show(way, edge, Inside, look);
        }
    }

    private static FoeHint.Look SideOf(VarnoCharacter other) => other.TargetMask == VarnoLayerManager.Instance.PlayerUseMask ? FoeHint.Look.Friend : FoeHint.Look.Great;

    /// <summary>Keys make the buttons small and clear; the upper corners are always taken.</summary>
    private static bool IsCovered(Vector3 at)
    {
        var point = new Vector2(at.X, at.Y);
        if (BattleInfoUI.Instance?.Covers(point) == true) return true;
        if (InputManager.Instance is { AreKeysInUse: false, VirtualPadSystem: { } pad })
            foreach (VirtualButton button in pad.ListVirtualButtonInstances)
                if (button.SceneObject.IsOn && Holds(button.SceneObject.Rect!, point)) return true;
        return false;
    }

    internal static bool Holds(RectTransform box, Vector2 point)
    {
        Vector2 way = box.ScreenToLocal(point) - box.Rect.Center, half = box.Rect.Size / 2;
        return MathF.Abs(way.X) <= half.X && MathF.Abs(way.Y) <= half.Y;
    }
}

/// <summary>One of them.</summary>
public sealed class FoeHint : Component
{
    internal enum Look { Small, Great, Friend }

    [Bound] private readonly SceneObject small = null!, great = null!, friend = null!;
    [Bound] private readonly Transform pointer = null!;

    /// <summary>From the upper edge to its middle, below portraits and the Wardens' bars, and at the right below the sign that tells to fight. It makes way so far from the right edge.</summary>
    private const float UnderBars = 175, UnderSign = 270, Sign = 440;

    /// <summary>Stands on the way from the screen's middle to the foe, a little inside the nearest edge. Only the pointer turns.</summary>
    internal void Show(Vector2 way, Vector2 edge, float inside, Look look)
    {
        float reach = MathF.Min(way.X == 0 ? float.MaxValue : edge.X / MathF.Abs(way.X), way.Y == 0 ? float.MaxValue : edge.Y / MathF.Abs(way.Y));
        Vector2 place = way * (reach - inside);
        Show(way, place with { Y = MathF.Min(place.Y, edge.Y - Math.Clamp(UnderBars + Sign + place.X - edge.X, UnderBars, UnderSign)) }, look);
    }

    internal void Show(Vector2 way, Vector2 place, Look look)
    {
        SceneObject.Rect!.AnchoredPosition = place;
        pointer.LocalEuler = new(0, 0, SteadyMath.Atan2(way.Y, way.X) * 180 / MathF.PI);
        (small.IsOn, great.IsOn, friend.IsOn) = (look == Look.Small, look == Look.Great, look == Look.Friend);
    }
}
