namespace Varno.Battle;

public enum CharacterDirection
{
    LEFT = -1, RIGHT = 1
}

public enum AimTargetType
{
    Other, Player, Enemy
}

/// <summary>Whatever can be aimed at.</summary>
public interface IAimTarget
{
    Transform? AimTransform { get; set; }
    Vector3 AimPoint { get; set; }
    Vector3 AimPosition { get; set; }
    bool Activate { get; set; }
    bool AllowAutoAim { get; set; }
    /// <summary>Gone for a moment: what clings to it lets go.</summary>
    bool VanishStatus { get; }
    AimTargetType AutoAimType { get; set; }
    PerBuffManager? BuffManager { get; set; }
}
