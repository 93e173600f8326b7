namespace Varno.Game;

/// <summary>The screen "UI_Dialog": plays one talk of the story and tells its end.</summary>
public interface IStoryDialog
{
    void Setup(int idx, Callback? cb);
}
