using Varno.Game;

namespace Varno.Desktop;

/// <summary>Goes on to another scene once the login has led home.</summary>
internal sealed class Shortcut : Component
{
    public string Scene = "";

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    protected override void OnFrame()
    {
        if (VarnoSceneManager.HasInstance && VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP && Travel.To(Scene)) EngineObject.Remove(SceneObject);
    }
}
