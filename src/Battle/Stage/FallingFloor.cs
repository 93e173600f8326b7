namespace Varno.Battle;

/// <summary>Ground that falls when something sets it off.</summary>
public partial class FallingFloor : Component
{
    public void TriggerFall() => Later.Call();

    /// <summary>Sets off all that are so near to a place, across and upright.</summary>
    public static void DropNear(Vector3 place, float distance)
    {
        foreach (FallingFloor floor in Scenes.FindAll<FallingFloor>())
        {
            Vector3 way = Vector3.Abs(floor.Transform.Position - place);
            if (way.X < distance && way.Y < distance) floor.TriggerFall();
        }
    }
}
