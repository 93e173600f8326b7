namespace Varno.Battle;

/// <summary>Links a collider to the fighter whose part it is.</summary>
public sealed class StageObjParam : Component
{
    /// <summary>By this number the stage's script finds the fighter; 0 is none.</summary>
    [TemplateField] public int nSCEID;
    /// <summary>The stage event that its death calls; 0 is none.</summary>
    [TemplateField] public int nEventID;
    /// <summary>Which part of the fighter it is; 0 is the body.</summary>
    [TemplateField] public int nSubPartID;
    public StageObjBase? tLinkSOB;
    /// <summary>The fighter's own, while another one stands in for it.</summary>
    public AnimatorController? tDefaultAnimator;
}
