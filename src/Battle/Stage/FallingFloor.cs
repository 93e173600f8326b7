namespace Varno.Battle;

/// <summary>A block that stands still until something makes it fall.</summary>
public partial class FallingFloor : Component
{
    public void TriggerFall() => Later.Call();
}
