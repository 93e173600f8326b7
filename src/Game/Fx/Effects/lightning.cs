#pragma warning disable CS8981 // templates know it by this name
namespace Varno.Game;

/// <summary>Lightning that runs from target to target. Its owner says where it hits and draws it every frame.</summary>
public sealed class lightning : Component
{
    private const float m_UpdateShowDeltaTime = 0.04f, Step = 2, TooFar = 500, Jump = 0.3f;
    private static readonly int MainTex = Shaders.Id("_MainTex");

    /// <summary>Pictures that the two lines of every piece run through.</summary>
    [TemplateField] public Texture[] BeamFrames = [], BeamFramesEx = [];
    /// <summary>The pieces; each has its two lines as its first children. More are copied from the first.</summary>
    [TemplateField] public List<Transform> _lineList = [];
    /// <summary>Stands at the first hit.</summary>
    [TemplateField] public Transform? nullhit;
    /// <summary>How far the owner's skill reaches.</summary>
    [TemplateField] public float MaxLine = 2;
    [TemplateField] public bool isRandPos = true;

    /// <summary>Where it hits, one after the other.</summary>
    public List<Vector3> _hitList = [];

    private LineRenderer lineRendererA = null!, lineRendererB = null!;
    private int frameNo, frameNoB;
    private float m_LastUpdateShowTime;
    private bool isActive;

    protected override void OnCreated() => Take(0);

    private void Take(int piece)
    {
        lineRendererA = _lineList[piece].Child(0).SceneObject.Get<LineRenderer>()!;
        lineRendererB = _lineList[piece].Child(1).SceneObject.Get<LineRenderer>()!;
    }

    public void SetActive(bool active)
    {
        isActive = active;
        foreach (Transform piece in _lineList)
            for (int i = 0; i < 2; i++) piece.Child(i).SceneObject.Get<LineRenderer>()!.ComponentEnabled = active;
    }

    /// <summary>Forgets all hits but the first.</summary>
    public void ClearBuffLine()
    {
        if (_hitList.Count > 1) _hitList.RemoveRange(1, _hitList.Count - 1);
    }

    public void Update_Lightning()
    {
        if (!isActive || _hitList.Count == 0) return;
        while (_lineList.Count < _hitList.Count) _lineList.Add(_lineList[0].SceneObject.Copy(Transform).Transform);
        while (_lineList.Count > _hitList.Count)
        {
            Remove(_lineList[^1].SceneObject);
            _lineList.RemoveAt(_lineList.Count - 1);
        }
        Draw();
        if (nullhit is not null) nullhit.Position = _hitList[0];
        if (BeamFrames.Length < 2 || GameTime.RealSinceStart - m_LastUpdateShowTime < m_UpdateShowDeltaTime) return;
        m_LastUpdateShowTime = GameTime.RealSinceStart;
        for (int i = 0; i < _hitList.Count; i++)
        {
            Take(i);
            Next(lineRendererA, BeamFrames, ref frameNo);
            Next(lineRendererB, BeamFramesEx, ref frameNoB);
        }

        static void Next(LineRenderer line, Texture[] frames, ref int frame)
        {
            if (frames.Length == 0) return;
            line.Material.Set(MainTex, frames[frame]);
            frame = (frame + 1) % frames.Length;
        }
    }

    /// <summary>Points that are too far away are left out; the next piece begins where the last one ended.</summary>
    private void Draw()
    {
        Vector3 start = Transform.Position;
        for (int i = 0; i < _hitList.Count; i++)
        {
            Take(i);
            Vector3 end = _hitList[i];
            if (isRandPos && i < _hitList.Count - 1) end.Y += LooseRandom.Range(-Jump, Jump);
            if (i > 0) _lineList[i].Position = start;
            float distance = new Vector2(end.X - start.X, end.Y - start.Y).Length();
            if (distance > TooFar) continue;
            Draw(end - start, distance);
            start = end;
        }
    }

    /// <summary>One piece. The lines are turned to the side: their z runs along the world's x.</summary>
    private void Draw(Vector3 way, float distance)
    {
        int steps = Math.Max(1, (int)MathF.Ceiling(distance / Step));
        Vector3 n = way.LengthSquared() > 0 ? Vector3.Normalize(way) : Vector3.Zero;
        lineRendererA.Count = lineRendererB.Count = steps + 1;
        Set(0, Vector3.Zero);
        for (int k = 1; k < steps; k++)
        {
            // Drawn in any case, so that chance runs on alike.
            float along = distance * LooseRandom.Range(0, 0.4f) / MaxLine, across = LooseRandom.Range(-0.1f, 0.1f);
            float off = isRandPos ? across + (across < 0 ? -along : along) : 0;
            Set(k, new(-Step * k * n.Z, Step * k * n.Y + off * (1 - MathF.Abs(n.Y)), Step * k * n.X + off * MathF.Abs(n.Y)));
        }
        Set(steps, new(-n.Z * distance, n.Y * distance, n.X * distance));

        void Set(int i, Vector3 at) => lineRendererA[i] = lineRendererB[i] = at;
    }
}
