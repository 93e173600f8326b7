/*
 * Checks finishing touches of the screens: which sound a click leaves behind, the title and verbs
 * of a question box, and that one Tiri at a time is visible. The tests work on small scene objects
 * made on the spot or on the real message box, let frames pass where something has to open, and
 * then read the last sound, the texts or the alpha.
 */
namespace Varno.Game.Tests;

public class FinishTests : WidgetFixture
{
    [Fact]
    public void Whatever_is_used_makes_one_sound()
    {
        var face = new SceneObject("face", new RectTransform());
        face.Transform.SetParent(Page, false);
        face.Add<Face>().Look = "normal";
        Button button = face.Add<Button>();
        // Clicks the button with the given work and tells which sound came of it. The last cue is
        // kept with its frame, so one from before the click is recognised as old and reported as
        // NONE.
        SystemSE Heard(Action? work)
        {
            button.Clicked.RemoveAll();
            if (work is not null) button.Clicked.Add(work);
            Frames(2);
            int before = GameTime.Frame;
            Click(button);
            (SystemSE cue, int frame) = AudioManager.Instance.LastSystemSE;
            return frame >= before ? cue : SystemSE.NONE;
        }

        Assert.Equal(SystemSE.SELECT, Heard(null));         // its own, from the theme
        Assert.Equal(SystemSE.ERROR, Heard(static () => VarnoUIBase.PlayUISE(SystemSE.ERROR)));
        // Work that opens a box must replace the button's own SELECT; once the box is open, the
        // last cue is WINDOW_OPEN.
        Assert.NotEqual(SystemSE.SELECT, Heard(static () => CommonUIHelper.ShowCommonTipUI("MAIL_TITLE")));
        Until(() => UI.IsOpen(CommonUI.Id));
        Assert.Equal(SystemSE.WINDOW_OPEN, AudioManager.Instance.LastSystemSE.Cue);
    }

    [Theory]
    [InlineData("RETURN_LOGIN_CONFIRM", "Leaving already?", "Leave", "Stay")]
    [InlineData("MAIL_TITLE", "Note", "OK", "Cancel")]      // nobody has written verbs for it
    public void Questions_bring_their_title_and_verbs(string key, string title, string yes, string no)
    {
        VarnoGameManager.Instance.ShowCommonMsg(key, null, null);
        CommonUI? box = null;
        // The box must have been found and be unlocked before its texts are read.
        Until(() => (box = UI.Find(CommonUI.Urgent)) is { IsLock: false });
        Assert.Equal((title, yes, no), (Says(box!, "textTitle"), Says(box!, "textYes"), Says(box!, "textNo")));
    }

    [Fact]
    public void There_is_only_one_Tiri()
    {
        var screens = new SceneObject("screens", new RectTransform());
        SceneObject[] both = [new("page", new RectTransform()), new("dialog", new RectTransform())];
        float Seen(int i) => both[i].Get<CanvasGroup>()!.Alpha;
        foreach (SceneObject o in both)
        {
            o.Transform.SetParent(screens.Transform, false);
            o.Add<VarnoUIBase>();
            o.Add<TheOnlyTiri>();
        }
        // The dialog was added last and lies above the page, so its Tiri is the one to be seen.
        Assert.Equal((0, 1), (Seen(0), Seen(1)));
        // The page calls for her again, below the dialog.
        both[0].IsOn = false;
        both[0].IsOn = true;
        Assert.Equal((0, 1), (Seen(0), Seen(1)));
        // No frame passes after the removal, so the page's Tiri has to come back at once.
        EngineObject.RemoveNow(both[1]);
        Assert.Equal(1, Seen(0));
    }
}
