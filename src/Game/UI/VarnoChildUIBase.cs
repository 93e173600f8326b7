namespace Varno.Game;

/// <summary>The base of panels that live inside a screen.</summary>
public abstract class VarnoChildUIBase : Component
{
    public virtual void Setup() { }
    public virtual void OpenUI() => SceneObject.IsOn = true;
    public virtual void CloseUI() => SceneObject.IsOn = false;
}

/// <summary>The base of components that look after one concern of the screen on their object.</summary>
public abstract class VarnoPartialUIHelperBase : Component
{
    protected VarnoUIBase _mainUI = null!;

    protected override void OnCreated() => _mainUI = SceneObject.Get<VarnoUIBase>()!;
}
