namespace Varno.Game;

/// <summary>Draws each particle to its own point on a model, so that together they take its shape.</summary>
public sealed class ModuleAttractorMesh : AttractorModule
{
    /// <summary>Points of the surface to choose from.</summary>
    private const int Choice = 256;
    /// <summary>How much farther than wanted the next point may lie.</summary>
    private const float Tolerance = 0.1f;

    [TemplateField] public SkinnedRenderer? m_MeshAttractor;
    /// <summary>The wanted way from one point to the next, and how often a better one is looked for.</summary>
    [TemplateField] public float m_PointSpread = 0.2f;
    [TemplateField] public int m_MaximumScans = 5;

    private readonly Vector3[] _surface = new Vector3[Choice];
    private Vector3[] m_AttractionPoints = [];
    private (Vector3 At, float Spread, int Scans, int Seed) _chosen;

    protected override bool IsReady => Exists(m_MeshAttractor);
    protected override Vector3 PointFor(int particle) => m_AttractionPoints[particle];

    protected override void Change(ParticleSystem system, int count)
    {
        var wanted = (m_MeshAttractor!.Transform.Position, m_PointSpread, m_MaximumScans, m_RandomSeed);
        if (m_AttractionPoints.Length < system.MaxCount || _chosen != wanted)
        {
            if (m_AttractionPoints.Length < system.MaxCount) m_AttractionPoints = new Vector3[system.MaxCount];
            Seeded(ChoosePoints);
            _chosen = wanted;
        }
        base.Change(system, count);
    }

    private void ChoosePoints()
    {
        int there = m_MeshAttractor!.Sample(_surface);
        if (there == 0) return;
        for (int i = 0; i < m_AttractionPoints.Length; i++)
        {
            m_AttractionPoints[i] = _surface[LooseRandom.Range(0, there)];
            if (i == 0) continue;
            for (int tries = Math.Clamp(i - m_MaximumScans, 0, Math.Max(0, m_MaximumScans)); tries > 0; tries--)
            {
                Vector3 other = _surface[LooseRandom.Range(0, there)];
                float way = Vector3.Distance(other, m_AttractionPoints[i - 1]);
                if (way > m_PointSpread && way < m_PointSpread + Tolerance) m_AttractionPoints[i] = other;
            }
        }
    }
}
