using Varno.Game.Shop;

namespace Varno.Screens.Home;

/// <summary>A short menu that leads to the kiln.</summary>
public class QuestTopUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_QuestTop");

    public void OnGoToChara() => UI.Open(ShopScreens.Kiln, kiln => kiln.Setup(null));
}
