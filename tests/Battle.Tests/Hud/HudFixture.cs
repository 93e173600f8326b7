namespace Varno.Battle.Tests;

/// <summary>The screen of a battle, without one.</summary>
public abstract class HudFixture : FighterFixture
{
    protected readonly BattleInfoUI _hud;

    private readonly string _folder = AppContext.BaseDirectory;

    protected HudFixture()
    {
        while (!File.Exists(Path.Combine(_folder, "Varno.slnx"))) _folder = Path.GetDirectoryName(_folder)!;
        Theme.Read("theme.xml", File.ReadAllText(Path.Combine(_folder, "assets/ui/theme/theme.xml")));
        _hud = Open<BattleInfoUI>("UI_BattleInfo");
        GameServerService.Instance.PlayerIdentify = "me";
    }

    protected T Open<T>(string layout) where T : VarnoUIBase
    {
        Layouts.Add(layout + ".layout", File.ReadAllText(Path.Combine(_folder, "assets/ui/battle", layout + ".layout")));
        return Layouts.Find(layout)!.Copy(UIManager.Instance.UI_Parent).Get<T>()!;
    }

    protected SceneObject Part(string name) => _hud.Transform.FindDeep(name)!.SceneObject;
}
