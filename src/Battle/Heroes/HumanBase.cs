namespace Varno.Battle;

/// <summary>The motions that all figures of human shape have, by number.</summary>
public partial class HumanBase
{
    /// <summary>The numbers of the motions.</summary>
    public enum AnimateId { ANI_NONE }
}

/// <summary>Plays the motions of a figure.</summary>
public partial class AnimatorBase : Component;
