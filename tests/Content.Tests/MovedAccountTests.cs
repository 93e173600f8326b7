using Varno.Screens.Account;

namespace Varno.Content.Tests;

/// <summary>An account goes from one game to the other while both run.</summary>
public sealed class MovedAccountTests : SharedGame
{
    [Fact]
    public void The_game_that_an_account_has_left_says_so_and_waits()
    {
        Begin();
        const string Password = "gold and clay";
        string code = Ask<string>(done => SNSHelper.GetInheritCode("", Password, done)), player = Me.Nickname;
        Do("open UI_Setting", "see UI_Setting", "clicktext Account", "click LogoutBtn", "click btnYes", "see UI_Sns within 60", "click TransferBtn", "click m_inputAccount", $"type {SNSHelper.Spaced(code).ToLowerInvariant()}",
            "click m_inputPassword", $"type {Password}", "click OkBtn", "see UI_CommonMsg", "click btnYes", "click ZoneRow", "scene hometop within 200", "see PlayerBtn within 200", "open UI_Setting", "see UI_Setting", "clicktext Account", $"read {SNSHelper.Spaced(code)}");

        // The title logs in by itself, but it doesn't fight for the account, and nobody begins anew.
        foreach (string said in new[] { "AUTHENTICATION_EXPIRED", "ACCOUNT_MOVED" })
        {
            Both(() => UI.Find(CommonUI.Urgent) is { IsLock: false } box && box.SceneObject.GetAllBelow<Text>().Any(text => text.Value == Texts.GetStr(said)));
            UI.Find(CommonUI.Urgent)!.OnClickYes();
        }
        Both(() => UI.IsOpen(SnsUI.Id));
        Frames(600);
        Assert.Equal((true, false, 0), (UI.IsOpen(SnsUI.Id), VarnoGameManager.Instance.IsLogin, Publisher.Accounts.Count));
        Do($"read {SNSHelper.Spaced(code)}");
    }
}
