#pragma once
// Calls of the app's Java class of small utilities. Without Java they do nothing and give empty texts.

#include <string>

void goRating();  // opens the app's page in the store
void sendMail(const std::string& address, const std::string& subject, const std::string& body);
std::string getAppName();
