namespace Varno.Battle;

/// <summary>What a piece of scenery is like.</summary>
public class StageSceneObjParam : Component
{
    /// <summary>Nobody comes to a stand on it at once.</summary>
    [TemplateField] public bool IsIceBlock;
    /// <summary>The part of a slide's speed that each tick leaves.</summary>
    [TemplateField] public float fIceSliderParam = 1;
}
