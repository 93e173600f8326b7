using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;

namespace Varno.Content.Tests;

/// <summary>Lines break, games are started anew, hosts go: the battle goes on, and is the same for all who are in it.</summary>
public sealed class ComebackTests : SharedGame
{
    private static string Me1 => GameServerService.Instance.PlayerIdentify;
    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static string Guest => Room.ListMemberInfo.Find(m => m.PlayerId != Me1)!.PlayerId;
    private bool GuestLeads => Other!.Now.State.StartsWith("host", StringComparison.Ordinal);

    /// <summary>Both fight on together.</summary>
    private void AssertTogether()
    {
        Both(() => Fight.Now.Players.Count == 2 && CBSocketClient.Instance.Connected() && FightState.Now().Split(' ')[0] is "host" or "guest" && Other!.Now.State.Split(' ') is ["host" or "guest", _, var second, ..] && second.Contains('@'), 40);
        AssertAlike();
        string before = FightState.Now();
        Do("hold Right", "wait .5", "release Right");
        AssertAlike();
        Assert.NotEqual(before, FightState.Now());
    }

    [Fact]
    public void Lines_that_break_in_a_battle_lead_back_into_it()
    {
        Meet();
        string guest = Guest;
        Lines.Cut(guest);
        Both(() => !Room.CheckPlayerIsInGame(guest), 20);
        AssertTogether();
        // The host's line: his friend leads from then on.
        Lines.Cut(Me1);
        Both(() => !StageUpdate.bIsHost && GuestLeads, 20);
        AssertTogether();
        // Both at once: whoever is back first leads.
        Lines.Cut(guest);
        Lines.Cut(Me1);
        for (int i = 0; i < 60; i++) Other!.Frame(() => Frames());
        AssertTogether();
        Assert.NotEqual(StageUpdate.bIsHost, GuestLeads);
    }

    [Fact]
    public void A_line_that_breaks_while_the_stage_loads_costs_nothing()
    {
        Begin();
        Gather();
        Both(() => VarnoSceneManager.Instance is { IsBattleScene: true } && Room.ListMemberInfo.Count == 2, 30);
        Lines.Cut(Guest);
        BeginTogether();
        AssertTogether();
    }

    [Fact]
    public void Whoever_does_not_want_to_come_back_is_at_home()
    {
        Meet();
        Lines.IsDown = true;
        // He reads the question for as long as he likes.
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 30);
        Both(() => UI.Find(CommonUI.Id) is { IsLock: false }, 1);
        Other!.Dispose();
        Other = new Guest(Servers.Address, Folder + "-guest");
        Do("see UI_CommonMsg within 200", "click btnNo", "see PlayerBtn within 30");
        Both(() => Other.Now.State.EndsWith("free", StringComparison.Ordinal), 5);
    }
}
