using Varno.Screens.Shop;

namespace Varno.Screens.Home;

/// <summary>A short menu that leads to the kiln.</summary>
public class QuestTopUI : VarnoUIBase
{
    public void OnGoToGhara() => UIManager.Instance.OpenLoadingUI(
        () => UIManager.Instance.LoadUI<GachaUI>("UI_Gacha", ui => ui.Setup(null)), VarnoSceneManager.LoadingType.DEFAULT);
}
