namespace Varno.Game;

/// <summary>What somebody leaves behind who runs faster than one can look: a picture of him as he just was, which fades. Its model is his; he hands over his own.</summary>
public sealed class StillPicture : FxBase
{
    [TemplateField] public Transform model = null!;

    private CharacterMaterial? _look;

    protected override void OnCreated()
    {
        base.OnCreated();
        _look = model.SceneObject.Get<CharacterMaterial>();
    }

    public override void Active(params object[] p_params)
    {
        if (p_params is [Transform of, ..])
        {
            Pose(model, of);
            // It hides nobody whom he doesn't hide.
            if (model.SceneObject.GetBelow<Figure>() is { } picture && of.SceneObject.GetBelow<Figure>() is { } figure) picture.Row = figure.Row;
        }
        base.Active(p_params);
        _look?.AppearX();
        _look?.Disappear(null, timeBackToPool);
    }

    private static void Pose(Transform part, Transform like)
    {
        (part.LocalPosition, part.LocalRotation, part.LocalScale) = (like.LocalPosition, like.LocalRotation, like.LocalScale);
        part.SceneObject.IsOn = like.SceneObject.IsOn;
        for (int i = 0; i < Math.Min(part.ChildCount, like.ChildCount); i++) Pose(part.Child(i), like.Child(i));
    }
}
