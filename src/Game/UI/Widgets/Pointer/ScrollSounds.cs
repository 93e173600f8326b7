namespace Varno.Game;

/// <summary>Ticks as a list moves.</summary>
public class VarnoScrollSePlayer : Component
{
    [TemplateField] public SystemSE cueId = SystemSE.ROLL;
    /// <summary>How far the list goes between two ticks.</summary>
    [TemplateField] public float distance = 100;

    private VarnoUIBase? parentUI;
    private float nowDistance, lastPosDir;
    private bool isFirstInit = true;

    protected virtual float GetDirection() => Transform.LocalPosition.Y;

    protected override void OnStarted()
    {
        parentUI = SceneObject.GetAbove<VarnoUIBase>();
        ResetDis();
    }

    /// <summary>Counts anew, after the list was filled or moved by code.</summary>
    public void ResetDis() => (nowDistance, lastPosDir) = (0, GetDirection());

    protected override void OnFrame()
    {
        float now = GetDirection();
        nowDistance = now == 0 ? 0 : nowDistance + MathF.Abs(now - lastPosDir);
        lastPosDir = now;
        if (nowDistance <= distance) return;
        nowDistance = 0;
        // The first way that a list goes is its own, to where it begins.
        if (isFirstInit) isFirstInit = false;
        else if (parentUI is null or { IsVisible: true }) AudioManager.Instance.PlaySystemSE(cueId);
    }
}

/// <summary>The same for lists that run sideways.</summary>
public sealed class VarnoScrollSePlayerHorizontal : VarnoScrollSePlayer
{
    protected override float GetDirection() => Transform.LocalPosition.X;
}

/// <summary>The same for a list that rests with a cell in the middle; it counts parts of the whole way.</summary>
public sealed class VarnoEHScrollSePlayer : VarnoScrollSePlayer
{
    public VarnoEHScrollSePlayer() => (cueId, distance) = (SystemSE.SLIDE, 0.08f);

    protected override float GetDirection() => SceneObject.Get<ScrollView>() is { } view ? view.Normalized.X : 0;
}
