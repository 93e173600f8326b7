using System.Reflection;
using Varno.Game;

namespace Varno.Desktop;

/// <summary>Lines of tours that need the game: a change of scene, and screens that nothing leads to yet.</summary>
internal static class TourLines
{
    public static void Add()
    {
        Tour.Lines["enter"] = line => Enter(line[1]);
        Tour.Lines["open"] = line =>
        {
            UIManager.Instance.LoadUI<VarnoUIBase>(line[1], SetUp);
            return true;
        };
    }

    /// <summary>Changes the scene as the game does, once no other change is under way.</summary>
    public static bool Enter(string scene)
    {
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        if (scenes.IsLoading || UIManager.Instance.IsLoading) return false;
        UIManager.Instance.CloseAllUI();
        scenes.ChangeScene(scene, scene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW ? VarnoSceneManager.LoadingType.WHITE : VarnoSceneManager.LoadingType.DEFAULT);
        return true;
    }

    /// <summary>A screen shows what it shows to somebody who gives it nothing.</summary>
    private static void SetUp(VarnoUIBase screen)
    {
        MethodInfo? setup = screen.GetType().GetMethods().FirstOrDefault(m => m.Name == "Setup");
        setup?.Invoke(screen, [.. setup.GetParameters().Select(p => p.ParameterType == typeof(string) ? "" : p.ParameterType.IsValueType ? Activator.CreateInstance(p.ParameterType) : null)]);
    }
}
