namespace Varno.Battle;

/// <summary>A hero and the shield before him count as one target.</summary>
internal static class HitList
{
    public static bool Holds(List<Transform> met, Transform next)
    {
        if (met.Contains(next)) return true;
        if (next.SceneObject.Get<PlayerCollider>() is { } shield && shield.IsDmgReduceShield()) return met.Contains(shield.GetDmgReduceOwner()!.Transform);
        if (next.SceneObject.Get<StageObjParam>()?.tLinkSOB is not VarnoCharacter { Control: { } control }) return false;
        foreach (Transform one in met)
            if (control.CheckMyShield(one)) return true;
        return false;
    }
}
