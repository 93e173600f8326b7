using Varno.Game.Heroes;
using static Varno.Game.VarnoZorRelay;

namespace Varno.Game.Tests;

/// <summary>Which sounds a hero's controller is told.</summary>
public sealed class RelayTests : EngineFixture
{
    [Fact]
    public void A_controller_finds_its_own_sounds_by_kind()
    {
        VarnoZorRelayManager relay = VarnoZorRelayManager.Instance;
        Assert.True(relay.Read(AesCrypto.Encode("""
            [{"Controller":"A","AudioType":"VOICE","CueName":"v1"},
             {"Controller":"A","AudioType":3,"CueName":"c1","MainStatusString":"DASH","SubStatusString":"DASH","Delay":0.5},
             {"Controller":"A","CueName":"lost","MainStatusString":"SLEEP"},
             {"Controller":"A","AudioType":4,"CueName":"t1"},{"Controller":"A","AudioType":4,"CueName":"t2"},
             {"Controller":"A","AudioType":5,"ChargeSE_localPlayerString":"x,y"},
             {"Controller":"A","AudioType":6,"CueName":"alone"},{"Controller":"A","AudioType":6,"CueName":"SHEET,pet"},
             {"Controller":"a","AudioType":1,"CueName":"other"}]
            """)));
        List<CharacterParam> found = relay.GetCharacterUpdateParam("A");
        Assert.Equal(["v1", "c1", "alone", "SHEET,pet"], found.Select(p => p.CueName!));
        Assert.Equal((HeroStatus.MainStatus.SKILL, HeroStatus.SubStatus.SKILL0), (found[0].MainStatus, found[0].SubStatus));
        Assert.Equal((HeroStatus.MainStatus.DASH, 0.5f), (found[1].MainStatus, found[1].Delay));
        Assert.Equal("t1", relay.GetCharacterTeleportParam("A")!.CueName);
        Assert.Equal(["x", "y"], relay.GetCharacterChargeShotParam("A")!.ChargeSE_localPlayer!);
        Assert.Equal(["SHEET", "pet"], relay.GetCharacterCallPetParam("A")!.PetSE!);
        Assert.Null(relay.GetCharacterTeleportParam("a"));
        Assert.False(relay.Read("no such text"));
        Assert.Empty(relay.GetCharacterUpdateParam("A"));
    }
}
