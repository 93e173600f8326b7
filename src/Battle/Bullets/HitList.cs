namespace Varno.Battle;

/// <summary>A hero and the shield before him count as one target.</summary>
internal static class HitList
{
    public static bool Holds(List<Transform> met, Transform next)
    {
        if (met.Contains(next)) return true;
        return next.SceneObject.Get<PlayerCollider>() is { } shield && shield.IsDmgReduceShield() && met.Contains(shield.GetDmgReduceOwner()!.Transform);
    }
}
