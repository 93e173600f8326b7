namespace Varno.Battle;

/// <summary>What fighters and shots need below them, and what they ask of the space around them.</summary>
public static partial class VarnoBattleUtility
{
    /// <summary>The box that a bullet hits with beside its own; made when it has none.</summary>
    public static void AddBulletExtraCollision(BasicBullet bullet, out BulletExtraCollision collision)
    {
        collision = Below<BulletExtraCollision>(bullet.Transform, "BulletExtraCollision", bullet.SceneObject.Layer);
        collision.MasterBullet = bullet;
    }

    public static void AddNeutralAutoAimSystem(Transform parent, out NeutralAutoAimSystem system) =>
        system = Below<NeutralAutoAimSystem>(parent, "AutoAimSystem");

    private static T Below<T>(Transform parent, string name, int layer = 0) where T : Component, new()
    {
        if (parent.FindDeep(name) is not { } child)
        {
            child = new SceneObject(name) { Layer = layer }.Transform;
            child.SetParent(parent, keepWorld: false);
        }
        return child.SceneObject.GetOrAdd<T>();
    }

    /// <summary>The nearest thing on the way that is no part of whoever asks.</summary>
    public static Hit2D RaycastIgnoreSelf(Vector2 origin, Vector2 direction, float distance, int layerMask, Transform self) =>
        Physics2D.Ray(origin, direction, distance, layerMask, self.Root);

    /// <summary>Whether the camera sees a place. A little above the picture still counts.</summary>
    public static bool IsInsideScreen(Vector3 position)
    {
        if (VarnoSceneManager.Instance.MainCamera is not { } camera) return false;
        Vector3 shake = camera.Transform.Position - CameraControl.StillPlace!.Value, at = camera.WorldToScreen(position + shake);
        return at.X >= 0 && at.X <= Screen.Width && at.Y >= 0 && at.Y <= Screen.Width * 0.75f;
    }

    /// <summary>The hero behind a collider: himself, or whose part it is.</summary>
    public static VarnoCharacter? GetHitTargetVarnoCharacter(Collider2D? hitTarget)
    {
        if (!EngineObject.Exists(hitTarget)) return null;
        SceneObject o = hitTarget.SceneObject;
        if (o.Get<VarnoCharacter>() is { } hero) return hero;
        return o.Get<StageObjParam>()?.tLinkSOB is { } owner ? StageUpdate.GetPlayerByID(owner.sNetSerialID) : null;
    }
}
