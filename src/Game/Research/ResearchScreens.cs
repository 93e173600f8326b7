namespace Varno.Game.Research;

public static class ResearchScreens
{
    public static readonly ScreenId<ILabScreen> Lab = new("UI_Research");
}

/// <summary>The pages of the Lab.</summary>
public enum LabPage { Free, Normal, Event }

/// <summary>The Lab, opened at a page.</summary>
public interface ILabScreen { void Setup(LabPage page, int parameter); }
