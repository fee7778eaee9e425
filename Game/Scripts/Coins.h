#pragma once

// What the player can earn. What things cost stands in their records.
namespace Tavimor::Coins {

constexpr int kForTheFirstVisit = 50;  // to the hospital
constexpr int kForACure = 25;
constexpr int kForAVisit = 20;   // to a room that the patient did not need
constexpr int kForAPicture = 5;  // in the colouring book
// For a small game or a chore: the second where the remote settings say so.
constexpr int kForAGame = 20, kMoreForAGame = 50;

}  // namespace Tavimor::Coins
