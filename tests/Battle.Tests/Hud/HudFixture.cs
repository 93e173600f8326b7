namespace Varno.Battle.Tests;

/// <summary>The screen of a battle, without one.</summary>
public abstract class HudFixture : FighterFixture
{
    protected readonly BattleInfoUI _hud;

    protected HudFixture()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
        Theme.Read("theme.xml", File.ReadAllText(Path.Combine(folder, "assets/ui/theme/theme.xml")));
        Layouts.Add("UI_BattleInfo.layout", File.ReadAllText(Path.Combine(folder, "assets/ui/battle/UI_BattleInfo.layout")));
        _hud = Layouts.Find("UI_BattleInfo")!.Copy(UIManager.Instance.UI_Parent).Get<BattleInfoUI>()!;
        GameServerService.Instance.PlayerIdentify = "me";
    }

    protected SceneObject Part(string name) => _hud.Transform.FindDeep(name)!.SceneObject;
}
