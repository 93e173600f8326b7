namespace Varno.Content.Mobs;

/// <summary>A Barrel Boar from the other bank: left-handed, so it is mirrored where its cousin turns round.</summary>
public class EM103_Controller : EM020_Controller
{
    protected override void Face(int side)
    {
        base.Face(side);
        if (ModelTransform is not { } model) return;
        if (side < 0) model.LocalEuler = -model.LocalEuler;
        model.LocalScale = model.LocalScale with { X = side < 0 ? -1 : 1 };
    }
}
