using System.Globalization;
using SkiaSharp;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Moments of one fighter in a single picture, taken where something begins: a cross where each shot leaves him, a frame around each blow. And how far from what is drawn of him these are.</summary>
/// <param name="slow">Frames from one moment to the next while nothing begins.</param>
/// <param name="scale">How large he is in the picture.</param>
internal sealed class Film(StageObjBase who, StageObjBase other, int slow = 18, float scale = 0.75f) : IDisposable
{
    private const int Width = 480, Height = 360, Most = 16, InRow = 4, Quick = 4, Shown = 6;
    private const float Fine = 10;
    /// <summary>Nearer to another shot, it is a part of that one.</summary>
    private const float Beside = 0.6f, Off = 0.25f;

    private static readonly Dictionary<Rig, NodeMesh[]> Meshes = [];

    private readonly SKBitmap _all = new(Width * InRow, Height * Most / InRow);
    private readonly HashSet<(BulletBase, Vector3)> _known = [.. Fight.Now.Bullets.Select(static shot => (shot, shot.MasterPosition))];
    private readonly Dictionary<Vector2, int> _begun = [];
    private readonly Dictionary<CollideBullet, Bounds> _blows = [];
    private readonly Dictionary<string, (float Away, Vector2 From)> _shots = [];
    private readonly Dictionary<string, float> _gaps = [];
    private int _frame, _taken, _last = -slow;

    /// <summary>Frames of 1/60 s, until it is over or the picture is full.</summary>
    public void Take(int frames, Func<bool> over)
    {
        for (int last = _frame + frames; _frame < last && !over(); _frame++)
        {
            EngineHost.RunFrame(1 / 60f);
            bool isNew = See();
            if (_taken < Most && (isNew && _frame - _last >= Quick || _frame - _last >= slow)) Take();
            foreach (Vector2 old in _begun.Where(begun => begun.Value < _frame - Shown).Select(static begun => begun.Key).ToArray()) _begun.Remove(old);
        }
    }

    /// <summary>What begins too far from him, and how far away.</summary>
    public IEnumerable<string> Faults =>
    [
        .. from shot in _shots where shot.Value.Away > Off select string.Create(CultureInfo.InvariantCulture, $"{shot.Key} begins {shot.Value.Away:0.0} away, at {shot.Value.From.X:0.0},{shot.Value.From.Y:0.0}"),
        .. from blow in _gaps where blow.Value > Off select string.Create(CultureInfo.InvariantCulture, $"{blow.Key} strikes {blow.Value:0.0} away"),
    ];

    /// <summary>True when something has begun.</summary>
    private bool See()
    {
        bool isNew = false;
        Vector3 feet = who.Transform.Position;
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray())
        {
            if (shot is CollideBullet || shot.bIsEnd || !_known.Add((shot, shot.MasterPosition)) || shot.refPBMShooter?.SOB is not { } shooter || shooter == other) continue;
            Vector2 from = new(shot.MasterPosition.X, shot.MasterPosition.Y);
            isNew = true;
            _begun[from] = _frame;
            if (Fight.Now.Bullets.Exists(whole => whole != shot && whole is not CollideBullet && whole.MasterPosition != shot.MasterPosition && Vector3.Distance(whole.Transform.Position, shot.MasterPosition) < Beside)) continue;
            string name = $"{shot.GetBulletData.n_ID} {shot.GetBulletData.s_MODEL}";
            float away = Away(shooter, from, from);
            if (away >= _shots.GetValueOrDefault(name).Away) _shots[name] = (away, from - new Vector2(feet.X, feet.Y));
        }
        Dictionary<CollideBullet, Bounds> before = new(_blows);
        _blows.Clear();
        foreach (CollideBullet blow in who.SceneObject.GetAllBelow<CollideBullet>().Concat(Fight.Now.Bullets.OfType<CollideBullet>().Where(box => box.refPBMShooter?.SOB == who)).Distinct())
        {
            if (!blow.IsActivate || blow.GetBulletData.n_EFFECT != 1 || blow.SceneObject.Get<Collider2D>() is not { } area) continue;
            _blows[blow] = area.Bounds;
            isNew |= !before.ContainsKey(blow);
            string name = $"{blow.GetBulletData.n_ID} {blow.SceneObject.Name}";
            (Vector3 low, Vector3 high) = (area.Bounds.Min, area.Bounds.Max);
            _gaps[name] = MathF.Min(_gaps.GetValueOrDefault(name, float.MaxValue), Away(who, new(low.X, low.Y), new(high.X, high.Y)));
        }
        return isNew;
    }

    private void Take()
    {
        if (VarnoSceneManager.Instance.MainCamera is not { } camera) return;
        (Vector3 one, Vector3 two) = (who.AimPosition, other.AimPosition);
        Vector3 middle = camera.WorldToScreen(Vector3.Lerp(one, two, MathF.Abs(one.X - two.X) < 6 ? 0.45f : 0.1f));
        (int place, int frame, Vector2[] begun, Bounds[] blows) = (_taken++, _last = _frame, [.. _begun.Keys], [.. _blows.Values]);
        Screen.Take(window =>
        {
            float width = Width / scale, height = Height / scale, left = Math.Clamp(middle.X - width / 2, 0, Screen.Width - width), top = Math.Clamp(Screen.Height - middle.Y - height * 0.55f, 0, Screen.Height - height);
            using var canvas = new SKCanvas(_all);
            using var cross = new SKPaint { Color = SKColors.Cyan, StrokeWidth = 2, Style = SKPaintStyle.Stroke };
            using var blow = new SKPaint { Color = SKColors.Red, Style = SKPaintStyle.Stroke };
            using var ink = new SKPaint { Color = SKColors.White };
            using var font = new SKFont(SKTypeface.Default, 18);
            canvas.Translate(place % InRow * Width, place / InRow * Height);
            canvas.ClipRect(new(0, 0, Width - 2, Height - 2));
            canvas.Scale(scale);
            canvas.Translate(-left, -top);
            canvas.DrawBitmap(window, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
            foreach (SKPoint at in begun.Select(Pixel))
            {
                canvas.DrawLine(at.X - 8, at.Y, at.X + 8, at.Y, cross);
                canvas.DrawLine(at.X, at.Y - 8, at.X, at.Y + 8, cross);
            }
            foreach (Bounds box in blows)
            {
                (SKPoint low, SKPoint high) = (Pixel(new(box.Min.X, box.Min.Y)), Pixel(new(box.Max.X, box.Max.Y)));
                canvas.DrawRect(new(low.X, high.Y, high.X, low.Y), blow);
            }
            canvas.DrawText(string.Create(CultureInfo.InvariantCulture, $"{frame / 60f:0.0} s"), left + 4, top + 20, SKTextAlign.Left, font, ink);
        });

        SKPoint Pixel(Vector2 at)
        {
            Vector3 point = camera.WorldToScreen(new(at, 0));
            return new(point.X, Screen.Height - point.Y);
        }
    }

    public void Save(string path)
    {
        // The last moment is still to be drawn.
        EngineHost.RunFrame(1 / 60f);
        if (_taken == 0) return;
        using var used = new SKBitmap();
        _all.ExtractSubset(used, new(0, 0, _all.Width, Height * ((_taken + InRow - 1) / InRow)));
        using SKData data = used.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, data.ToArray());
    }

    /// <summary>From a box to the nearest part that is drawn of somebody; 0 where they meet.</summary>
    private static float Away(StageObjBase who, Vector2 low, Vector2 high)
    {
        float least = float.MaxValue;
        foreach (Figure figure in who.SceneObject.GetAllBelow<Figure>())
        {
            if (figure.Shape.Rig is not { } rig) continue;
            if (!Meshes.TryGetValue(rig, out NodeMesh[]? meshes)) Meshes[rig] = meshes = new ModelMesh(rig, Fine).Nodes;
            for (int node = 0; node < Math.Min(meshes.Length, figure.Nodes.Length); node++)
            {
                if (meshes[node].Corners.Length == 0 || !figure.Nodes[node].SceneObject.IsOnInHierarchy) continue;
                Vector2[] corners = Array.ConvertAll(meshes[node].Corners, corner => figure.Nodes[node].ToWorld(corner.Point) is var world ? new Vector2(world.X, world.Y) : default);
                ushort[] faces = meshes[node].Triangles;
                for (int i = 0; i + 2 < faces.Length; i += 3) least = MathF.Min(least, Away(low, high, corners[faces[i]], corners[faces[i + 1]], corners[faces[i + 2]]));
            }
        }
        return least;
    }

    /// <summary>Faces are small beside boxes, and large beside places.</summary>
    private static float Away(Vector2 low, Vector2 high, Vector2 a, Vector2 b, Vector2 c)
    {
        if (low != high) return Vector2.Distance(a, Vector2.Clamp(a, low, high));
        (float x, float y, float z) = (Cross(a, b), Cross(b, c), Cross(c, a));
        return x >= 0 && y >= 0 && z >= 0 || x <= 0 && y <= 0 && z <= 0 ? 0 : MathF.Min(Edge(a, b), MathF.Min(Edge(b, c), Edge(c, a)));

        float Cross(Vector2 from, Vector2 to) => (to.X - from.X) * (low.Y - from.Y) - (to.Y - from.Y) * (low.X - from.X);

        float Edge(Vector2 from, Vector2 to)
        {
            float length = (to - from).LengthSquared();
            return Vector2.Distance(low, length < 1e-9f ? from : Vector2.Lerp(from, to, Math.Clamp(Vector2.Dot(low - from, to - from) / length, 0, 1)));
        }
    }

    public void Dispose() => _all.Dispose();
}
