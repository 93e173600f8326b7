namespace Varno.Battle;

/// <summary>Aims at what is no fighter: marked spots of a stage.</summary>
public partial class FreeAutoAimSystem : SceneSingleton<FreeAutoAimSystem>
{
    public static void AddEventSpot(Transform target) => Later.Call();
    public static void RemoveEventSpot(Transform target) => Later.Call();
}
