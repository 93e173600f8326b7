namespace Varno.Game;

/// <summary>An effect that stays before the camera of the battle's signs and bars.</summary>
public class FxInUILayer : FxBase
{
    [TemplateField] public Vector3 PosOffset = new(0, 0, 4);

    private Camera? _camera;

    public override void Active(params object[] p_params)
    {
        _camera = VarnoSceneManager.Instance.GetBattleGUICamera()?._camera;
        base.Active(p_params);
        Follow();
    }

    protected override void OnFrame()
    {
        Follow();
        base.OnFrame();
    }

    private void Follow()
    {
        if (Exists(_camera)) Transform.Position = _camera.Transform.Position + PosOffset;
    }
}
