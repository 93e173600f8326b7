namespace Varno.Game;

/// <summary>A fuse that burns from its top to its bottom, with sparks that ride along.</summary>
public sealed class InitLeadWire : Component
{
    private static readonly int CutoffMax = Shaders.Id("_CutoffMax"), CutoffMin = Shaders.Id("_CutoffMin"), ScaleFactor = Shaders.Id("_ScaleFactor");

    [TemplateField] public ParticleSystem? tFxParticleSystem;
    [TemplateField] public float fBurnTime = 1;
    /// <summary>Sheet and cue while it burns, then sheet and cue for its end.</summary>
    [TemplateField] public string[] BurnSE = [];

    private readonly PropertyBlock tMaterialPropertyBlock = new();
    private MeshRenderer? tMeshRender;
    private VarnoZorSource? SoundSource;
    private float fMaxY, fMinY;
    private bool bPlayed;

    protected override void OnStarted()
    {
        SoundSource = SceneObject.GetAbove<VarnoZorSource>(includeOff: true);
        tMeshRender = SceneObject.Get<MeshRenderer>();
        if (tMeshRender?.Mesh is not { Vertices.Length: > 0 } mesh) return;
        (fMinY, fMaxY) = (mesh.Vertices.Min(v => Transform.ToWorld(v).Y), mesh.Vertices.Max(v => Transform.ToWorld(v).Y));
        tMeshRender.GetProperties(tMaterialPropertyBlock);
        tMaterialPropertyBlock.Set(CutoffMax, fMaxY);
        tMaterialPropertyBlock.Set(CutoffMin, fMinY);
        Leave(1);
    }

    public void StartBurn()
    {
        if (SoundSource is not null && BurnSE.Length >= 2)
        {
            SoundSource.PlaySE(BurnSE[0], BurnSE[1]);
            bPlayed = true;
        }
        StartRoutine(Burn());
    }

    private IEnumerator<Wait?> Burn()
    {
        tFxParticleSystem?.Play();
        yield return CoroutineDefine._waitForEndOfFrame;
        MoveAccordingY[] riders = SceneObject.GetAllBelow<MoveAccordingY>();
        for (float left = fBurnTime; left >= 0 && fBurnTime > 0; left -= GameTime.Delta)
        {
            Leave(left / fBurnTime);
            foreach (MoveAccordingY r in riders) r.SetYAndMove(fMinY + left / fBurnTime * (fMaxY - fMinY));
            yield return CoroutineDefine._waitForEndOfFrame;
        }
    }

    private void Leave(float part)
    {
        tMaterialPropertyBlock.Set(ScaleFactor, part);
        tMeshRender?.SetProperties(tMaterialPropertyBlock);
    }

    protected override void OnDisabled()
    {
        if (!bPlayed || BurnSE.Length < 4) return;
        SoundSource?.PlaySE(BurnSE[2], BurnSE[3]);
        bPlayed = false;
    }
}

/// <summary>Rides down a path of nodes: told a height, it goes to where the path has it.</summary>
public sealed class MoveAccordingY : Component
{
    [TemplateField] public Transform[] MoveNode = [];

    private bool bInit;

    public void SetYAndMove(float y)
    {
        if (!bInit)
        {
            Array.Sort(MoveNode, static (a, b) => b.Position.Y.CompareTo(a.Position.Y));
            bInit = true;
        }
        for (int i = 1; i < MoveNode.Length; i++)
        {
            Vector3 upper = MoveNode[i - 1].Position, lower = MoveNode[i].Position;
            if (y <= lower.Y || y >= upper.Y) continue;
            Transform.Position = Vector3.Lerp(lower, upper, (y - lower.Y) / (upper.Y - lower.Y));
            return;
        }
    }
}
