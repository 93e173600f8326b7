namespace Varno.Battle;

/// <summary>The marked spots of a stage, for people who run somewhere.</summary>
public sealed class FreeAutoAimSystem : SceneSingleton<FreeAutoAimSystem>
{
    private readonly List<Transform> _spots = [];

    public static void AddEventSpot(Transform target) => Instance._spots.Add(target);

    public static void RemoveEventSpot(Transform target)
    {
        if (HasInstance) Instance._spots.Remove(target);
    }

    /// <summary>The spot that is nearest in height.</summary>
    public static Transform? GetClosestEventSpot(Transform source)
    {
        Transform? best = null;
        foreach (Transform spot in Instance._spots)
            if (Exists(spot) && (best is null || Height(spot) < Height(best))) best = spot;
        return best;

        float Height(Transform spot) => MathF.Abs(spot.Position.Y - source.Position.Y);
    }

    public static Transform? GetTarget(string name) => Scenes.FindObject(name)?.Transform;
}
